using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>Plays real files with the real decoder, in real time.</summary>
public abstract class FilmFixture : IDisposable
{
    /// <summary>Size of the <see cref="FilmScreen"/>, in screen points.</summary>
    private protected static readonly Vector2 FilmScreenSize = new(1600, 900);

    /// <summary>Path of the film that the test saves.</summary>
    protected readonly string file = Path.GetTempFileName();

    public void Dispose() => File.Delete(file);

    /// <summary>Opens a scene with a film player, which has no film yet.</summary>
    private protected static (Play, FilmPlayer) OpenPlayer()
    {
        FilmPlayer film = null!;
        var play = Play.Scene(root =>
        {
            film = root.Add<FilmPlayer>();
            Drawing(new FilmScreen { Film = film }, FilmScreenSize.X, FilmScreenSize.Y); // This widget adds the screen to the scene.
        });
        return (play, film);
    }

    private protected static void PaintRed(SKCanvas canvas, float time) => canvas.Clear(SKColors.Red);
}
