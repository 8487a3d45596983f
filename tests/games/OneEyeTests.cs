using Whale.Dichoptic.FallingFruit;
using Whale.Dichoptic.NumbersInOrder;
using Whale.Dichoptic.SpaceShooter;
using Whale.Dichoptic.SwingingCannon;
using Whale.Runners.TortoiseHare;

namespace Whale.Tests.Games;

/// <summary>Tests games that show some objects to only one eye. Compares screenshots pixel by pixel.</summary>
public class OneEyeTests
{
    /// <summary>A colour value below this counts as dark. On a display, 0.3 is only 7% as bright as 1.</summary>
    const float Dark = 0.3f;

    /// <summary>Waves in the background can change a colour by up to this value between two screenshots.</summary>
    const float MaxWaveChange = 0.02f;

    static readonly Dictionary<string, Func<Scene>> Games = new()
    {
        ["FallingFruit"] = () => new FallingFruitScene(),
        ["NumbersInOrder"] = () => new NumbersInOrderScene(),
        ["SpaceShooter"] = () => new SpaceShooterScene(),
        ["SwingingCannon"] = () => new SwingingCannonScene(),
        ["TortoiseHare"] = () => new TortoiseHareScene(),
    };

    public static TheoryData<string> Names => [.. Games.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void The_other_eye_sees_no_trace_and_the_background_is_dark(string name)
    {
        foreach (var eye in new[] { Eye.Left, Eye.Right })
        {
            var (all, ground) = Screenshots(Play.Open(Games[name]()).Tap(eye == Eye.Left ? "左眼" : "右眼").Tap("开始").Wait(3), eye);
            var (seen, tooBright) = (0, 0);
            for (var y = 0; y < all.Height; y++)
            {
                for (var x = 0; x < all.Width; x++)
                {
                    var (here, beneath) = (Split(all[x, y], eye), Split(ground[x, y], eye));
                    Assert.True(Vector2.Distance(here.Others, beneath.Others) < MaxWaveChange, $"The other eye sees an object at {x}, {y}.");
                    if (here.Own < beneath.Own + 0.3f) continue;
                    seen++;
                    if (beneath.Own >= Dark) tooBright++;
                }
            }
            Assert.True(seen > 3000, $"Objects for the {eye} eye cover only {seen} pixels.");
            // A few pixels can differ, because some objects still move between the screenshots.
            Assert.True(tooBright * 100 < seen, $"The background is too bright for the {eye} eye at {tooBright} pixels.");
        }
    }

    /// <summary>Returns two screenshots of the game: one with all objects, and one without the objects that only this eye sees.</summary>
    static (Screenshot All, Screenshot Ground) Screenshots(Play play, Eye eye)
    {
        play.World.Focus(false); // Pauses the game, so that its screenshots can be compared.
        lock (Display.WindowLock)
        {
            play.Screenshot(); // Discards the first screenshot, because some images may become sharper in the second.
            var all = play.Screenshot();
            foreach (var item in play.World.FindAll<Drawable>().Where(drawable => drawable.Eye == eye)) item.IsEnabled = false;
            return (all, play.Screenshot());
        }
    }

    /// <summary>Returns the colour channel that this eye sees through the red and blue glasses, and the other two channels.</summary>
    static (float Own, Vector2 Others) Split(Color color, Eye eye) =>
        eye == Eye.Left ? (color.B, new(color.R, color.G)) : (color.R, new(color.G, color.B));
}
