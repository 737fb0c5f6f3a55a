#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "PictureFile.h"

struct _RsvgHandle;
struct _xmlDoc;
struct _xmlNode;

namespace Engine {

// An SVG, ready to be drawn.
class SvgDrawing {
 public:
  // Throws when it is damaged.
  explicit SvgDrawing(const std::string& svg);

  glm::vec2 Size() const;
  PictureFile::Pixels Draw(glm::ivec2 pixels) const;
  // Where an element lies, from the upper left corner.
  glm::vec2 MiddleOf(const std::string& id) const;

 private:
  std::unique_ptr<_RsvgHandle, void (*)(void*)> handle;
};

// An element of an SVG, or the letters between two. It lasts as long as its tree.
class SvgNode {
 public:
  using Attributes = std::map<std::string, std::string>;

  explicit SvgNode(_xmlNode* node) : node(node) {}

  std::string Name() const;  // of letters: empty
  std::string Letters() const;
  Attributes All() const;
  std::vector<SvgNode> Children() const;

  void Set(const Attributes& attributes) const;
  void InsertBefore(const char* name, const Attributes& attributes) const;
  void Remove() const;

 private:
  _xmlNode* node;
};

// The elements of an SVG. Each drawing program writes the same drawing in its own way, so nobody searches the text.
class SvgTree {
 public:
  // Throws when it is damaged.
  explicit SvgTree(const std::string& svg);

  SvgNode Root() const;
  std::string Text() const;

 private:
  std::unique_ptr<_xmlDoc, void (*)(_xmlDoc*)> document;
};

}  // namespace Engine
