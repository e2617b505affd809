#pragma once

#include <future>
#include <string>

#include "engine/drawing/alpha_map.h"
#include "engine/drawing/painter.h"

// One file of pictures on its way from the disk to the graphics card. It is read in the background,
// then uploaded some rows at a time, since a whole page would delay the frame.
class AtlasPage {
 public:
  AtlasPage(std::string file, int pixels) : _file(std::move(file)), _pixels(pixels) {}

  int Pixels() const { return _pixels; }

  void Queue();
  void BeginReading();
  bool IsQueued() const { return _state == State::Queued; }
  bool IsOnItsWay() const { return _state == State::Reading || _state == State::Read; }
  bool TakeSomeRows();  // false if none are ready
  void Release();

  bool IsThere() const { return _state == State::There || _state == State::Broken; }
  // These two wait for the page. A broken page has a null texture.
  const TextureRef& WholeTexture();
  const AlphaMap& Alpha();

  bool isWanted = false;  // by the current or the next scene

 private:
  enum class State { OnDisk, Queued, Reading, Read, There, Broken };
  struct Content {
    Picture picture;
    AlphaMap alpha;
  };

  void FinishReading();

  std::string _file;
  int _pixels;
  State _state = State::OnDisk;
  std::future<Content> _reading;
  Content _content;
  TextureRef _texture;
  int _rows = 0;  // uploaded so far
};
