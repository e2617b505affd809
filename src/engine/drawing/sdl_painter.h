#pragma once

#include <SDL.h>

#include <vector>

#include "engine/drawing/painter.h"

// Collects triangles and hands them to an SDL renderer. `MakeTexture` and its neighbours only
// work while one exists.
class SdlPainter final : public Painter {
 public:
  explicit SdlPainter(SDL_Window* window);  // `Ok` is false if the window gets no renderer
  ~SdlPainter() override;

  bool Ok() const { return _renderer != nullptr; }

  void SetView(const Matrix& view) override { _view = view; }
  const Matrix& View() const override { return _view; }
  void Triangles(const TextureRef& texture, std::span<const Vertex> vertices,
                 std::span<const int> indices, Blend blend) override;
  void PushClip(const Rect& pixels) override;
  void PopClip() override;
  TextureRef MakeTarget(int width, int height) override;
  void PushTarget(const TextureRef& target, Color clear) override;
  void PopTarget() override;
  void KeepInside(const TextureRef& mask) override;
  int TargetWidth() const override;
  int TargetHeight() const override;

  // Draws the screen into a texture of this size, whatever the window's size.
  void SetOwnScreen(int width, int height) { _ownScreen = MakeTarget(width, height); }
  void Present();
  // These read what was drawn since the last `Present`.
  bool SavePicture(const std::string& file);
  Color PixelAt(int x, int y);

 private:
  friend Picture ReadPicture(const std::string& file);
  friend TextureRef MakeTextureFor(const Picture& picture);
  friend TextureRef MakeTexture(int width, int height);
  friend void FillTexture(Texture& texture, const Picture& picture, int firstRow, int rows);
  friend void UpdateTexture(Texture& texture, int x, int y, int width, int height,
                            const std::uint32_t* rgba);

  struct Target {
    TextureRef texture;  // null: the screen
    Matrix outerView;
    std::size_t outerClips;  // how many clips there were before
  };

  TextureRef Make(int width, int height, SDL_TextureAccess access);
  SDL_Color Convert(Color color, Blend blend) const;
  SDL_BlendMode Convert(Blend blend) const;
  std::vector<std::uint32_t> ReadPixels(const Texture& target);
  void Flush();
  const TextureRef& CurrentTarget() const;  // null: the window
  void ApplyTarget();
  void ApplyClip();

  std::shared_ptr<SDL_Renderer> _renderer;
  // Colours are premultiplied by their alpha. Soft edges then stay clean at every size and in
  // targets drawn as textures, and additive light needs no call of its own.
  bool _premultiplied = true;
  SDL_BlendMode _over, _multiply, _keep;

  Matrix _view;
  TextureRef _ownScreen;
  std::vector<Target> _targets;
  std::vector<Rect> _clips;  // each already cut by the ones around it

  // The triangles of the next call.
  std::vector<SDL_Vertex> _vertices;
  std::vector<int> _indices;
  std::size_t _vertexCount = 0, _indexCount = 0;
  TextureRef _texture;
  SDL_BlendMode _blend = SDL_BLENDMODE_NONE;
};
