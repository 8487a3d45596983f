using Raylib_cs;
using SDL;
using SkiaSharp;

namespace Whale.Benchmarks;

/// <summary>Measures how much slower it is to draw moving sprites with the engine than with direct calls to the graphics library.</summary>
static class Sprites
{
    const int Count = 1000;
    const int Length = 96;

    public static Measurement BesideTheLibrary(Window window)
    {
        var world = Open();
        var texture = Texture();
        var frame = 0;
        var times = Timing.Compare(() => window.RunFrame(world), () => DrawByHand(texture, frame++));
        Raylib.UnloadTexture(texture);
        return new("1,000 sprites, frame time relative to Raylib alone", times[0] / times[1], 1.15);
    }

    static World Open() => BenchmarkScene.Open(root =>
    {
        var disc = Art.Draw(Length, Length, canvas => canvas.DrawCircle(Length / 2, Length / 2, Length / 2, new SKPaint { Color = SKColors.Orange }));
        for (var i = 0; i < Count; i++)
        {
            var node = root.AddChild("Sprite");
            node.Add(new Picture { Art = disc, Size = new(Length * 10 / Screen.Size.Y) });
            node.Add(new Mover { Number = i });
        }
    });

    static Texture2D Texture()
    {
        var image = Raylib.GenImageColor(Length, Length, Raylib_cs.Color.Blank);
        Raylib.ImageDrawCircle(ref image, Length / 2, Length / 2, Length / 2, Raylib_cs.Color.Orange);
        var texture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        return texture;
    }

    static unsafe void DrawByHand(Texture2D texture, int frame)
    {
        var (width, height) = (Rlgl.GetFramebufferWidth(), Rlgl.GetFramebufferHeight());
        var scale = height / Screen.Size.Y;
        var size = new Vector2(Length * scale);
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.Ortho(0, width, height, 0, 0, 1);
        Rlgl.MatrixMode(MatrixMode.ModelView);
        Raylib.ClearBackground(Raylib_cs.Color.SkyBlue);
        for (var i = 0; i < Count; i++)
        {
            var position = PositionOf(i, frame) * scale;
            Raylib.DrawTexturePro(
                texture, new(0, 0, Length, Length), new(position, size), size / 2, frame + i, Raylib_cs.Color.White);
        }
        Rlgl.DrawRenderBatchActive();
        SDL3.SDL_GL_SwapWindow(SDL3.SDL_GL_GetCurrentWindow());
    }

    /// <summary>Returns the position of a sprite in screen points.</summary>
    static Vector2 PositionOf(int number, int frame) => new((number * 67 + frame * 3) % Screen.Size.X, number * 91 % Screen.Size.Y);

    sealed class Mover : Component
    {
        public int Number { get; init; }

        protected override void OnUpdate()
        {
            Node.Position2D = (PositionOf(Number, Time.Frame) - Screen.Size / 2) * 10 / Screen.Size.Y;
            Node.LocalAngle = Time.Frame + Number;
        }
    }
}
