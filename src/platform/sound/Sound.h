#pragma once

#include <memory>
#include <string_view>

namespace Platform {

// A recorded sound, such as a click or the music of the lobby. How long it lasts is known at once; what is heard takes
// a lot of memory and is only there while it is loaded.
class Sound {
 public:
  enum class State { Unloaded, Loading, Loaded, Failed };

  // Reads a sound file, which must stay as long as the sound. Throws when it is none.
  explicit Sound(std::string_view file);
  Sound(const Sound&) = delete;
  Sound& operator=(const Sound&) = delete;

  // The same for as long as the sound is there, never 0 or -1, and no other sound ever has it.
  int SoundId() const { return id; }
  float Length() const { return length; }  // in seconds

  State DataState() const;
  // Returns at once. The state tells in a later frame how it went.
  void LoadData();
  // What plays at present plays on.
  void UnloadData();

 private:
  friend class AudioSource;
  struct Data;

  std::string_view file;
  int id;
  float length;
  std::shared_ptr<Data> data;
};

}  // namespace Platform
