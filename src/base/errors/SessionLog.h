#pragma once

#include <filesystem>
#include <string>

namespace Integration {

// What happens while a tester looks into something, line by line in a file.
class SessionLog {
 public:
  // Goes on with the log of that id, or begins it.
  void Start(const std::string& id);
  void Stop();
  const std::string& Id() const { return id; }  // empty while none is kept

  void Add(const std::string& message, const std::string& stackTrace, const std::string& level);
  // Who plays, and what. It stands in the log behind the next line.
  void SetContext(const std::string& accountId, const std::string& version);
  // Everything up to now. Lines wait up to a second for this.
  void Write();
  std::filesystem::path File() const;

 private:
  void AddEntry(const class ObjectData& entry);

  std::string id;
  std::string accountId, version;
  bool contextIsNew = false;
  std::string entries;  // that are not in the file yet
  double lastWrite = 0;
};

}  // namespace Integration
