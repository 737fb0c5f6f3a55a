#include "Svg.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>
#include <libxml/parser.h>

#include <stdexcept>
#include <utility>

namespace Engine {

static void Check(GError* fault) {
  if (!fault) return;
  const std::string text = fault->message;
  g_error_free(fault);
  throw std::runtime_error(text.substr(0, text.find('\n')));
}

SvgDrawing::SvgDrawing(const std::string& svg) : handle(nullptr, &g_object_unref) {
  GError* fault = nullptr;
  handle.reset(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &fault));
  Check(fault);
}

glm::vec2 SvgDrawing::Size() const {
  double width = 0, height = 0;
  if (rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height)) return {width, height};
  RsvgRectangle box{};
  rsvg_handle_get_intrinsic_dimensions(handle.get(), nullptr, nullptr, nullptr, nullptr, nullptr, &box);
  return {box.width, box.height};
}

PictureFile::Pixels SvgDrawing::Draw(glm::ivec2 pixels) const {
  PictureFile::Pixels picture{pixels, std::vector<Pixel>(static_cast<size_t>(pixels.x) * pixels.y)};
  auto* const to = reinterpret_cast<unsigned char*>(picture.pixels.data());
  cairo_surface_t* const page =
      cairo_image_surface_create_for_data(to, CAIRO_FORMAT_ARGB32, pixels.x, pixels.y, pixels.x * 4);
  cairo_t* const pen = cairo_create(page);
  const glm::dvec2 size = Size(), scale = glm::dvec2(pixels) / size;
  cairo_scale(pen, scale.x, scale.y);
  const RsvgRectangle all{0, 0, size.x, size.y};
  GError* fault = nullptr;
  rsvg_handle_render_document(handle.get(), pen, &all, &fault);
  cairo_destroy(pen);
  cairo_surface_destroy(page);
  Check(fault);
  for (Pixel& pixel : picture.pixels) std::swap(pixel.r, pixel.b);
  return picture;
}

glm::vec2 SvgDrawing::MiddleOf(const std::string& id) const {
  const glm::dvec2 size = Size();
  const RsvgRectangle all{0, 0, size.x, size.y};
  RsvgRectangle box{};
  GError* fault = nullptr;
  rsvg_handle_get_geometry_for_layer(handle.get(), ("#" + id).c_str(), &all, nullptr, &box, &fault);
  Check(fault);
  return {box.x + box.width / 2, box.y + box.height / 2};
}

static const xmlChar* Xml(const std::string& text) { return reinterpret_cast<const xmlChar*>(text.c_str()); }
static std::string Plain(const xmlChar* text) { return text ? reinterpret_cast<const char*>(text) : ""; }

std::string SvgNode::Name() const { return node->type == XML_ELEMENT_NODE ? Plain(node->name) : ""; }

std::string SvgNode::Letters() const { return Plain(node->content); }

SvgNode::Attributes SvgNode::All() const {
  Attributes all;
  for (const xmlAttr* each = node->properties; each; each = each->next) {
    if (!each->ns && each->children) all[Plain(each->name)] = Plain(each->children->content);
  }
  return all;
}

std::vector<SvgNode> SvgNode::Children() const {
  std::vector<SvgNode> children;
  for (xmlNode* each = node->children; each; each = each->next) {
    if (each->type == XML_ELEMENT_NODE || each->type == XML_TEXT_NODE) children.emplace_back(each);
  }
  return children;
}

void SvgNode::Set(const Attributes& attributes) const {
  for (const auto& [name, value] : attributes) xmlSetProp(node, Xml(name), Xml(value));
}

void SvgNode::InsertBefore(const char* name, const Attributes& attributes) const {
  SvgNode(xmlAddPrevSibling(node, xmlNewDocNode(node->doc, node->ns, Xml(name), nullptr))).Set(attributes);
}

void SvgNode::Remove() const {
  xmlUnlinkNode(node);
  xmlFreeNode(node);
}

SvgTree::SvgTree(const std::string& svg)
    : document(xmlReadMemory(
                   svg.data(), static_cast<int>(svg.size()), nullptr, nullptr,
                   XML_PARSE_NOENT | XML_PARSE_NOCDATA | XML_PARSE_NONET | XML_PARSE_NOERROR | XML_PARSE_NOWARNING),
               &xmlFreeDoc) {
  if (document) return;
  const xmlError* const fault = xmlGetLastError();
  throw std::runtime_error(fault ? fmt::format("line {}: {}", fault->line, fault->message) : "it is empty");
}

SvgNode SvgTree::Root() const { return SvgNode(xmlDocGetRootElement(document.get())); }

std::string SvgTree::Text() const {
  const std::unique_ptr<xmlBuffer, void (*)(xmlBuffer*)> text(xmlBufferCreate(), &xmlBufferFree);
  xmlNodeDump(text.get(), document.get(), xmlDocGetRootElement(document.get()), 0, 0);
  return Plain(xmlBufferContent(text.get()));
}

}  // namespace Engine
