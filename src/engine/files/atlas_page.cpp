/*
 * Takes a page from disk to texture: a background thread reads the picture, then each call of
 * `TakeSomeRows` uploads a band. `_state` guards the steps, so a repeated `BeginReading` does
 * nothing. `WholeTexture` and `Alpha` run the same steps but block.
 */
#include "engine/files/atlas_page.h"

#include <chrono>

void AtlasPage::Queue() {
  if (_state == State::OnDisk) _state = State::Queued;
}

void AtlasPage::BeginReading() {
  if (_state != State::OnDisk && _state != State::Queued) return;
  _state = State::Reading;
  // The task gets its own copy of the path and touches no member; its result arrives through the
  // future.
  _reading = std::async(std::launch::async, [file = _file] {
    Content content{ReadPicture(file), {}};
    content.alpha = AlphaMap(content.picture);
    return content;
  });
}

void AtlasPage::FinishReading() {
  BeginReading();
  if (_state != State::Reading) return;
  _content = _reading.get();
  _state = State::Read;
}

bool AtlasPage::TakeSomeRows() {
  constexpr int kRows = 128;
  using namespace std::chrono_literals;
  // Waiting zero seconds only polls, so a frame isn't held up.
  if (_state == State::Reading && _reading.wait_for(0s) == std::future_status::ready)
    FinishReading();
  if (_state != State::Read) return false;
  if (!_texture) _texture = MakeTextureFor(_content.picture);
  if (_texture) FillTexture(*_texture, _content.picture, _rows, kRows);
  _rows += kRows;
  if (_texture && _rows < _content.picture.height) return true;
  _state = _texture ? State::There : State::Broken;  // is reported once, not in each frame
  // The pixels are dropped, but the alpha map stays for `Alpha`.
  _content.picture = {};
  return true;
}

void AtlasPage::Release() {
  // A broken page stays broken, so it isn't read again.
  if (_state == State::Reading || _state == State::Broken) return;
  _state = State::OnDisk;
  _content = {};
  _texture.reset();
  _rows = 0;
}

const TextureRef& AtlasPage::WholeTexture() {
  if (!IsThere()) FinishReading();
  while (!IsThere()) TakeSomeRows();
  return _texture;
}

const AlphaMap& AtlasPage::Alpha() {
  FinishReading();
  return _content.alpha;
}
