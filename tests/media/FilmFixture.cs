using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>Plays real files with the real decoder, in real time.</summary>
public abstract class FilmFixture : IDisposable
{
    /// <summary>Size of the <see cref="FilmScreen"/>, in screen points.</summary>
    private protected static readonly Vector2 ScreenArea = new(1600, 900);

    protected readonly string file = Path.GetTempFileName();

    public void Dispose() => File.Delete(file);

    private protected static (Play, FilmPlayer) Open()
    {
        FilmPlayer film = null!;
        var play = Play.Scene(root =>
        {
            film = root.Add<FilmPlayer>();
            Drawing(new FilmScreen { Film = film }, ScreenArea.X, ScreenArea.Y);
        });
        return (play, film);
    }

    /// <summary>Writes a silent film that is red from beginning to end.</summary>
    private protected void SaveRedFilm(int width, int height, int rate, float seconds) =>
        new DrawnFilm(width, height, rate, seconds, PaintRed, sound: _ => 0).Save(file);

    private protected static void PaintRed(SKCanvas canvas, float time) => canvas.Clear(SKColors.Red);
}
