/*
 * Unpacks sound files with libsndfile into 16-bit stereo and hands them to OpenAL as buffers. The
 * constructor opens the file just to learn its length; LoadData leaves the unpacking to a job,
 * which posts the buffer and the new state back to the main thread. The sound, that job and the
 * sources that play share the data, and the buffer goes with the last of them.
 */
#include "Sound.h"

#include <AL/al.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <stdexcept>
#include <string>
#include <vector>

#include "AudioOutput.h"
#include "SoundData.h"
#include "platform/MainThread.h"
#include "platform/Workers.h"

namespace Platform {

namespace {

// A sound file that lies in memory.
class SoundFile {
 public:
  explicit SoundFile(std::string_view bytes) : bytes(bytes) {
    SF_VIRTUAL_IO access{&Size, &Seek, &Read, nullptr, &Tell};
    file = sf_open_virtual(&access, SFM_READ, &info, this);
    // The destructor doesn't run after this, so sf_close gets no null file.
    if (!file) throw std::runtime_error(sf_strerror(nullptr));
  }
  ~SoundFile() { sf_close(file); }
  SoundFile(const SoundFile&) = delete;
  SoundFile& operator=(const SoundFile&) = delete;

  int Rate() const { return info.samplerate; }
  float Length() const { return static_cast<float>(info.frames) / static_cast<float>(info.samplerate); }
  std::vector<std::int16_t> Samples();  // left and right in turn

 private:
  static SoundFile& This(void* self) { return *static_cast<SoundFile*>(self); }
  static sf_count_t Size(void* self) { return static_cast<sf_count_t>(This(self).bytes.size()); }
  static sf_count_t Tell(void* self) { return This(self).position; }
  static sf_count_t Seek(sf_count_t offset, int from, void* self) {
    const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? Tell(self) : Size(self);
    // Staying within the bytes keeps the count in Read from becoming negative. In a file of 100
    // bytes, 10 past the end is still 100.
    return This(self).position = std::clamp<sf_count_t>(start + offset, 0, Size(self));
  }
  static sf_count_t Read(void* into, sf_count_t count, void* self) {
    count = std::min(count, Size(self) - Tell(self));
    std::memcpy(into, This(self).bytes.data() + Tell(self), static_cast<size_t>(count));
    This(self).position += count;
    return count;
  }

  std::string_view bytes;
  sf_count_t position = 0;
  // Must be zero before a file is opened for reading, as libsndfile looks at the format in it.
  SF_INFO info{};
  SNDFILE* file;
};

std::vector<std::int16_t> SoundFile::Samples() {
  // With one channel, right is 0 and both sides get the same sample. Channels after the second are
  // left out.
  const size_t channels = static_cast<size_t>(info.channels), right = channels > 1 ? 1 : 0;
  std::vector<float> part(4096 * channels);
  std::vector<std::int16_t> samples;
  samples.reserve(
      std::min(static_cast<size_t>(info.frames) * 2, bytes.size() * 64));  // a damaged file may say anything
  while (const sf_count_t count = sf_readf_float(file, part.data(), 4096)) {
    const size_t done = samples.size();
    samples.resize(done + static_cast<size_t>(count) * 2);
    // Unpacked sounds may be a little louder than they were.
    const auto sample = [](float loudness) {
      // 0.5 becomes 16384, and 1.2 becomes 32767 like 1.0; without the limits it would not fit
      // into 16 bits.
      return static_cast<std::int16_t>(std::lround(std::clamp(loudness, -1.0f, 1.0f) * 32767));
    };
    std::int16_t* to = samples.data() + done;
    for (const float* each = part.data(); each != part.data() + count * info.channels; each += channels) {
      *to++ = sample(each[0]);
      *to++ = sample(each[right]);
    }
  }
  if (samples.empty()) throw std::runtime_error("a sound file is damaged");
  return samples;
}

// Returns what the output plays it from; 0 when the file is damaged.
unsigned Unpack(const std::string& bytes) {
  unsigned buffer = 0;
  CallGuarded([&] {
    SoundFile file(bytes);
    // Silence needs few samples but the right length: 2.5 seconds become 2500 pairs at a rate of
    // 1000, and times in seconds still hold.
    const int rate = AudioOutput::isSilent ? 1000 : file.Rate();
    const auto samples =
        AudioOutput::isSilent ? std::vector<std::int16_t>(2 * std::lround(file.Length() * 1000.0f)) : file.Samples();
    // Made only after the samples are there, so a file that throws leaves the buffer at 0.
    alGenBuffers(1, &buffer);
    alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), static_cast<int>(samples.size() * 2), rate);
  });
  return buffer;
}

int NewSoundId() {
  static int last = 0;
  return ++last;
}

}  // namespace

Sound::Sound(std::string_view file) : file(file), id(NewSoundId()), length(SoundFile(file).Length()) {}

Sound::Data::~Data() { alDeleteBuffers(1, &buffer); }

Sound::State Sound::DataState() const { return data ? data->state : State::Unloaded; }

void Sound::LoadData() {
  // After a failure it may be tried again.
  if (DataState() == State::Loading || DataState() == State::Loaded) return;
  AudioOutput::Open();
  data = std::make_shared<Data>();
  // The job has its own copy of the bytes and its own share of the data, so the sound may be
  // unloaded or gone before it ends.
  Workers::Run([data = data, bytes = std::string(file)] {
    // Unpack runs while this function is being made, still in the job; only the body waits for the
    // main thread.
    PostToMainThread([data, buffer = Unpack(bytes)] {
      data->buffer = buffer;
      data->state = buffer ? State::Loaded : State::Failed;
    });
  });
}

void Sound::UnloadData() { data.reset(); }

}  // namespace Platform
