/*
 * Implements the painter on an SDL renderer. Triangles are converted to pixel positions and
 * gathered in one batch, which `Flush` hands to SDL when the texture or blend mode changes, and
 * before a clip or target changes or pixels are read back. Targets and clips form two stacks, and
 * each target remembers the view and the number of clips outside it. The constructor settles
 * whether colours are premultiplied, which then decides blend modes, vertex colours and pixel data
 * alike. The free functions at the end reach the painter through `current`.
 */
#include "engine/drawing/sdl_painter.h"

#include <SDL_image.h>

#include <array>

#include "engine/basics/log.h"

namespace {

SdlPainter* current = nullptr;

using SurfaceRef = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Holds the renderer weakly, so a texture that is still in use elsewhere doesn't keep the renderer
// alive. Once that is gone, `Get` gives null instead of a dangling pointer.
class SdlTexture final : public Texture {
 public:
  SdlTexture(const std::shared_ptr<SDL_Renderer>& renderer, SDL_Texture* texture, int width,
             int height)
      : _renderer(renderer), _texture(texture), _width(width), _height(height) {}
  ~SdlTexture() override {
    if (!_renderer.expired()) SDL_DestroyTexture(_texture);  // a renderer destroys its own textures
  }
  int Width() const override { return _width; }
  int Height() const override { return _height; }
  SDL_Texture* Get() const { return _renderer.expired() ? nullptr : _texture; }

 private:
  std::weak_ptr<SDL_Renderer> _renderer;
  SDL_Texture* _texture;
  int _width, _height;
};

// Null for an empty reference and for a texture whose renderer is gone. SDL takes null as "no
// texture" when drawing and as the window when setting a target. The cast is unchecked: the
// texture must be an `SdlTexture`.
SDL_Texture* Sdl(const TextureRef& texture) {
  return texture ? static_cast<const SdlTexture&>(*texture).Get() : nullptr;
}

// Expects alpha in the top byte. A part of 200 at alpha 128 gives 25728 with the 128 for rounding,
// then (25728 + 100) >> 8 = 100, without a division.
std::uint32_t Premultiplied(std::uint32_t rgba) {
  const std::uint32_t alpha = rgba >> 24;
  const auto part = [=](int shift) {
    const std::uint32_t value = (rgba >> shift & 0xff) * alpha + 128;
    return (value + (value >> 8)) >> 8 << shift;  // value / 255, rounded
  };
  return part(0) | part(8) | part(16) | alpha << 24;
}

std::uint8_t Byte(float share) {
  return static_cast<std::uint8_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f);
}

// Rounds both edges rather than the size, so that rectangles sharing an edge still meet: one from
// 0.4 to 1.6 covers 0 to 2, and its neighbour starts at 2.
SDL_Rect Pixels(const Rect& rect) {
  const int x = static_cast<int>(std::lround(rect.x)), y = static_cast<int>(std::lround(rect.y));
  return {x, y, static_cast<int>(std::lround(rect.Right())) - x,
          static_cast<int>(std::lround(rect.Top())) - y};
}

SDL_BlendMode BlendOf(SDL_BlendFactor source, SDL_BlendFactor target) {
  return SDL_ComposeCustomBlendMode(source, target, SDL_BLENDOPERATION_ADD, source, target,
                                    SDL_BLENDOPERATION_ADD);
}

}  // namespace

// With premultiplied colours, `_over` adds the source to what its alpha leaves of the target,
// `_multiply` scales the target by 1 - alpha + colour, and `_keep` scales the target by the
// source's alpha and adds nothing.
SdlPainter::SdlPainter(SDL_Window* window)
    : _over(BlendOf(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA)),
      _multiply(BlendOf(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA)),
      _keep(BlendOf(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA)) {
  for (const unsigned kind : {SDL_RENDERER_ACCELERATED, SDL_RENDERER_SOFTWARE}) {
    SDL_Renderer* made = SDL_CreateRenderer(
        window, -1, kind | SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC);
    if (!made) continue;
    _renderer.reset(made, SDL_DestroyRenderer);
    // Setting the custom blend mode doubles as the test for it: a renderer that refuses it gets
    // plain colours and SDL's built-in modes.
    _premultiplied = SDL_SetRenderDrawBlendMode(made, _over) == 0;
    break;
  }
  if (!_renderer) return;
  if (!_premultiplied) {
    LogWarning("Drawing without a graphics card, which is slow: install libgl1-mesa-dri");
  }
  current = this;
}

// A painter made later may have taken over `current`, which must then stay.
SdlPainter::~SdlPainter() {
  if (current == this) current = nullptr;
}

// ---- Triangles

SDL_BlendMode SdlPainter::Convert(Blend blend) const {
  if (_premultiplied) return blend == Blend::Multiply ? _multiply : _over;
  return blend == Blend::Multiply ? SDL_BLENDMODE_MUL
         : blend == Blend::Add    ? SDL_BLENDMODE_ADD
                                  : SDL_BLENDMODE_BLEND;
}

// Half transparent red becomes (128, 0, 0, 128) when premultiplied, and (128, 0, 0, 0) as added
// light. Over pure blue, the first leaves about half of the blue, the second all of it.
SDL_Color SdlPainter::Convert(Color color, Blend blend) const {
  if (!_premultiplied) return {Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a)};
  // With an alpha of 0, a premultiplied colour hides nothing below it: it only adds light.
  return {Byte(color.r * color.a), Byte(color.g * color.a), Byte(color.b * color.a),
          blend == Blend::Add ? std::uint8_t{0} : Byte(color.a)};
}

void SdlPainter::Triangles(const TextureRef& texture, std::span<const Vertex> vertices,
                           std::span<const int> indices, Blend blend) {
  const SDL_BlendMode mode = Convert(blend);
  // `SetView` needs no flush, as positions are computed below with the view of the moment. `Flush`
  // also forgets the texture, so the new one is set after it.
  if (texture != _texture || mode != _blend) {
    Flush();
    _texture = texture;
    _blend = mode;
  }
  // The size of these vectors is room, not content: the counts say how much is in use.
  if (_vertices.size() < _vertexCount + vertices.size()) {
    _vertices.resize((_vertexCount + vertices.size()) * 2);
  }
  if (_indices.size() < _indexCount + indices.size()) {
    _indices.resize((_indexCount + indices.size()) * 2);
  }
  SDL_Vertex* to = &_vertices[_vertexCount];
  // Null for the first vertex: `to[-1]` would belong to an earlier call, which may have converted
  // the same colour for another blend.
  const Color* color = nullptr;
  for (const Vertex& vertex : vertices) {
    const Vec2 place = _view.Apply(vertex.position);
    to->position = {place.x, place.y};
    // Most shapes have one colour.
    to->color = color && *color == vertex.color ? to[-1].color : Convert(vertex.color, blend);
    to->tex_coord = {vertex.uv.x, vertex.uv.y};
    color = &vertex.color;
    ++to;
  }
  // Indices count from the start of their own call. With 4 vertices waiting, 0, 1, 2 become 4, 5,
  // 6.
  const int first = static_cast<int>(_vertexCount);
  for (std::size_t i = 0; i < indices.size(); ++i) _indices[_indexCount + i] = first + indices[i];
  _vertexCount += vertices.size();
  _indexCount += indices.size();
}

// Triangles are dropped if the innermost clip has no width or height. The counts return to zero
// but the buffers stay for the next batch, and the texture is let go so that the painter doesn't
// keep it alive.
void SdlPainter::Flush() {
  const bool hidden = !_clips.empty() && (_clips.back().w <= 0 || _clips.back().h <= 0);
  if (_indexCount > 0 && !hidden) {
    SDL_Texture* texture = Sdl(_texture);
    if (texture) {
      SDL_SetTextureBlendMode(texture, _blend);
    } else {
      SDL_SetRenderDrawBlendMode(_renderer.get(), _blend);
    }
    SDL_RenderGeometry(_renderer.get(), texture, _vertices.data(), static_cast<int>(_vertexCount),
                       _indices.data(), static_cast<int>(_indexCount));
  }
  _vertexCount = _indexCount = 0;
  _texture = nullptr;
}

// ---- Clips and targets

void SdlPainter::PushClip(const Rect& pixels) {
  Flush();
  // Clips from outside the current target are in another target's pixels, so the first one within
  // it isn't cut by them.
  const std::size_t outer = _targets.empty() ? 0 : _targets.back().outerClips;
  _clips.push_back(_clips.size() > outer ? _clips.back().Intersection(pixels) : pixels);
  ApplyClip();
}

void SdlPainter::PopClip() {
  Flush();
  _clips.pop_back();
  ApplyClip();
}

void SdlPainter::ApplyClip() {
  const std::size_t outer = _targets.empty() ? 0 : _targets.back().outerClips;
  if (_clips.size() <= outer) {
    SDL_RenderSetClipRect(_renderer.get(), nullptr);
  } else {
    const SDL_Rect rect = Pixels(_clips.back());
    SDL_RenderSetClipRect(_renderer.get(), &rect);
  }
}

TextureRef SdlPainter::MakeTarget(int width, int height) {
  return Make(width, height, SDL_TEXTUREACCESS_TARGET);
}

void SdlPainter::PushTarget(const TextureRef& target, Color clear) {
  Flush();
  // Must come before `ApplyTarget`, which reads the top of this stack. With the clip count stored,
  // the new target starts without a clip.
  _targets.push_back({target, _view, _clips.size()});
  _view = {};
  ApplyTarget();
  const SDL_Color color = Convert(clear, Blend::Normal);
  SDL_SetRenderDrawColor(_renderer.get(), color.r, color.g, color.b, color.a);
  SDL_RenderClear(_renderer.get());
}

void SdlPainter::PopTarget() {
  Flush();
  _view = _targets.back().outerView;
  // Also drops clips that were pushed within the target and not popped.
  _clips.resize(_targets.back().outerClips);
  _targets.pop_back();
  ApplyTarget();
}

// A pushed null means the screen even from within another target: the own screen if there is one,
// else the window.
const TextureRef& SdlPainter::CurrentTarget() const {
  return !_targets.empty() && _targets.back().texture ? _targets.back().texture : _ownScreen;
}

void SdlPainter::ApplyTarget() {
  SDL_SetRenderTarget(_renderer.get(), Sdl(CurrentTarget()));
  ApplyClip();
}

int SdlPainter::TargetWidth() const {
  int width = 0;
  if (CurrentTarget()) return CurrentTarget()->Width();
  SDL_GetRendererOutputSize(_renderer.get(), &width, nullptr);
  return width;
}

int SdlPainter::TargetHeight() const {
  int height = 0;
  if (CurrentTarget()) return CurrentTarget()->Height();
  SDL_GetRendererOutputSize(_renderer.get(), nullptr, &height);
  return height;
}

void SdlPainter::KeepInside(const TextureRef& mask) {
  Flush();
  if (_premultiplied) {
    // Copies the mask over the whole target, whose colour and alpha are both multiplied by the
    // mask's alpha.
    SDL_SetTextureBlendMode(Sdl(mask), _keep);
    SDL_RenderCopy(_renderer.get(), Sdl(mask), nullptr, nullptr);
    return;
  }
  // Without a graphics card there is no such blending, but both pictures are in main memory.
  const std::vector<std::uint32_t> shape = ReadPixels(*mask);
  std::vector<std::uint32_t> pixels = ReadPixels(*CurrentTarget());
  for (std::size_t i = 0; i < std::min(pixels.size(), shape.size()); ++i) {
    // Only alpha changes, as colours aren't premultiplied here: 200 under a mask of 128 becomes
    // 200 * 128 / 255 = 100.
    const std::uint32_t alpha = (pixels[i] >> 24) * (shape[i] >> 24) / 255;
    pixels[i] = (pixels[i] & 0xffffff) | alpha << 24;
  }
  SDL_UpdateTexture(Sdl(CurrentTarget()), nullptr, pixels.data(), TargetWidth() * 4);
  // `ReadPixels` leaves SDL drawing into the texture that it read.
  ApplyTarget();
}

std::vector<std::uint32_t> SdlPainter::ReadPixels(const Texture& target) {
  std::vector<std::uint32_t> pixels(static_cast<std::size_t>(target.Width()) *
                                    static_cast<std::size_t>(target.Height()));
  SDL_SetRenderTarget(_renderer.get(), static_cast<const SdlTexture&>(target).Get());
  SDL_RenderReadPixels(_renderer.get(), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(),
                       target.Width() * 4);
  return pixels;
}

// ---- The finished picture

void SdlPainter::Present() {
  Flush();
  // This switches SDL's target without changing `_targets`, so `SavePicture` and `PixelAt` call
  // `ApplyTarget` before they read.
  SDL_SetRenderTarget(_renderer.get(), nullptr);
  SDL_RenderPresent(_renderer.get());
}

bool SdlPainter::SavePicture(const std::string& file) {
  Flush();
  ApplyTarget();
  const int width = TargetWidth(), height = TargetHeight();
  const SurfaceRef picture(
      SDL_CreateRGBSurfaceWithFormat(0, width, height, 24, SDL_PIXELFORMAT_RGB24), SDL_FreeSurface);
  if (picture &&
      SDL_RenderReadPixels(_renderer.get(), nullptr, SDL_PIXELFORMAT_RGB24, picture->pixels,
                           picture->pitch) == 0 &&
      IMG_SavePNG(picture.get(), file.c_str()) == 0) {
    return true;
  }
  LogError("{}: the picture could not be saved: {}", file, SDL_GetError());
  return false;
}

Color SdlPainter::PixelAt(int x, int y) {
  Flush();
  ApplyTarget();
  const SDL_Rect area{x, y, 1, 1};
  std::uint8_t rgb[4]{};
  SDL_RenderReadPixels(_renderer.get(), &area, SDL_PIXELFORMAT_RGB24, rgb, sizeof rgb);
  return {static_cast<float>(rgb[0]) / 255, static_cast<float>(rgb[1]) / 255,
          static_cast<float>(rgb[2]) / 255, 1};
}

// ---- Textures

TextureRef SdlPainter::Make(int width, int height, SDL_TextureAccess access) {
  SDL_Texture* texture =
      SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_RGBA32, access, width, height);
  if (!texture) {
    LogError("Can't create a texture of {} x {} pixels: {}", width, height, SDL_GetError());
    return nullptr;
  }
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  return std::make_shared<SdlTexture>(_renderer, texture, width, height);
}

Picture ReadPicture(const std::string& file) {
  SurfaceRef surface(IMG_Load(file.c_str()), SDL_FreeSurface);
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  }
  if (!surface) {
    LogError("{}: {}", file, SDL_GetError());
    return {};
  }
  const std::shared_ptr<SDL_Surface> owner = std::move(surface);
  auto* pixels = static_cast<std::uint32_t*>(owner->pixels);
  if (current && current->_premultiplied) {
    std::transform(pixels, pixels + owner->w * owner->h, pixels, Premultiplied);
  }
  // The pointer to the pixels shares ownership of the surface, which is freed with the last copy
  // of it.
  return {owner->w, owner->h, {owner, pixels}};
}

// Only makes room; `FillTexture` brings the pixels, which can be spread over several calls.
TextureRef MakeTextureFor(const Picture& picture) {
  if (!current || !picture.rgba) return nullptr;
  return current->Make(picture.width, picture.height, SDL_TEXTUREACCESS_STATIC);
}

// The last strip is shortened: from row 96 of 100, 32 rows become 4. Pixels go in as they are,
// since `ReadPicture` has already premultiplied them for a painter that needs it.
void FillTexture(Texture& texture, const Picture& picture, int firstRow, int rows) {
  SDL_Texture* target = static_cast<SdlTexture&>(texture).Get();
  const SDL_Rect area{0, firstRow, picture.width, std::min(rows, picture.height - firstRow)};
  if (target) {
    SDL_UpdateTexture(target, &area, &picture.rgba[firstRow * area.w],
                      area.w * static_cast<int>(sizeof picture.rgba[0]));
  }
}

TextureRef MakeTexture(int width, int height) {
  constexpr int kRows = 32;  // cleared at a time, to save memory
  TextureRef texture = current ? current->Make(width, height, SDL_TEXTUREACCESS_STATIC) : nullptr;
  const std::vector<std::uint32_t> clear(static_cast<std::size_t>(width) * kRows);
  for (int y = 0; texture && y < height; y += kRows) {
    const SDL_Rect area{0, y, width, std::min(kRows, height - y)};
    SDL_UpdateTexture(Sdl(texture), &area, clear.data(), width * static_cast<int>(sizeof clear[0]));
  }
  return texture;
}

TextureRef MakeTarget(int width, int height) {
  return current ? current->MakeTarget(width, height) : nullptr;
}

void UpdateTexture(Texture& texture, int x, int y, int width, int height,
                   const std::uint32_t* rgba) {
  SDL_Texture* target = static_cast<SdlTexture&>(texture).Get();
  if (!current || !target) return;
  current->Flush();  // pending triangles use the old pixels
  std::vector<std::uint32_t> pixels;
  // The caller's pixels are constant and not premultiplied, so a copy is converted.
  if (current->_premultiplied) {
    pixels.assign(rgba, rgba + static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    for (std::uint32_t& pixel : pixels) pixel = Premultiplied(pixel);
    rgba = pixels.data();
  }
  const SDL_Rect area{x, y, width, height};
  SDL_UpdateTexture(target, &area, rgba, width * static_cast<int>(sizeof *rgba));
}
