using Raylib_cs;
using SDL;
using SkiaSharp;

namespace Whale.Benchmarks;

/// <summary>Measures how much slower it is to draw moving sprites with the engine than with direct calls to the graphics library.</summary>
static class Sprites
{
    const int SpriteCount = 1000;

    /// <summary>Width and height of a sprite, in screen points.</summary>
    const int SpriteLength = 96;

    /// <summary>Height of the visible part of a scene without a camera, in world units.</summary>
    const float WorldHeight = 10;

    public static Measurement Measure(Window window)
    {
        var world = Open();
        var texture = CreateTexture();
        var frame = 0;
        var times = Timing.Compare(() => window.RunFrame(world), DrawNextFrame);
        Raylib.UnloadTexture(texture);
        var engineTime = times[0];
        var raylibTime = times[1];
        return new("1,000 sprites, frame time relative to Raylib alone", engineTime / raylibTime, Limit: 1.15);

        void DrawNextFrame()
        {
            DrawWithRaylib(texture, frame);
            frame++;
        }
    }

    static World Open() => BenchmarkScene.Open(root =>
    {
        const float radius = SpriteLength / 2;
        var orange = new SKPaint { Color = SKColors.Orange };
        var disc = Art.Painted(SpriteLength, SpriteLength, canvas => canvas.DrawCircle(radius, radius, radius, orange));
        for (var i = 0; i < SpriteCount; i++)
        {
            var node = root.AddChild("Sprite");
            node.Add(new Picture { Art = disc, Size = new(SpriteLength * WorldHeight / Screen.Size.Y) });
            node.Add(new Mover { Number = i });
        }
    });

    static Texture2D CreateTexture()
    {
        var image = Raylib.GenImageColor(SpriteLength, SpriteLength, Raylib_cs.Color.Blank);
        Raylib.ImageDrawCircle(ref image, SpriteLength / 2, SpriteLength / 2, SpriteLength / 2, Raylib_cs.Color.Orange);
        var texture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        return texture;
    }

    static void DrawWithRaylib(Texture2D texture, int frame)
    {
        var width = Rlgl.GetFramebufferWidth();
        var height = Rlgl.GetFramebufferHeight();
        var pixelsPerPoint = height / Screen.Size.Y;
        var size = new Vector2(SpriteLength * pixelsPerPoint);

        // Maps coordinates to pixels. Raylib does this by itself only in a window that it has opened, and this one is the engine's.
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.Ortho(0, width, height, 0, 0, 1);
        Rlgl.MatrixMode(MatrixMode.ModelView);

        Raylib.ClearBackground(Raylib_cs.Color.SkyBlue);
        for (var i = 0; i < SpriteCount; i++)
        {
            var position = PositionOf(i, frame) * pixelsPerPoint;
            Raylib.DrawTexturePro(
                texture,
                source: new(0, 0, SpriteLength, SpriteLength),
                dest: new(position, size),
                origin: size / 2,
                rotation: frame + i,
                Raylib_cs.Color.White);
        }
        Rlgl.DrawRenderBatchActive();
        ShowFrame();
    }

    static unsafe void ShowFrame() => SDL3.SDL_GL_SwapWindow(SDL3.SDL_GL_GetCurrentWindow());

    /// <summary>Returns the position of a sprite in screen points.</summary>
    static Vector2 PositionOf(int number, int frame) => new((number * 67 + frame * 3) % Screen.Size.X, number * 91 % Screen.Size.Y);

    sealed class Mover : Component
    {
        public int Number { get; init; }

        protected override void OnUpdate()
        {
            var fromCenter = PositionOf(Number, Time.Frame) - Screen.Size / 2;
            Node.Position2D = fromCenter * WorldHeight / Screen.Size.Y;
            Node.LocalAngle = Time.Frame + Number;
        }
    }
}
