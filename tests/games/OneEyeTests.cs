using Whale.Dichoptic.FallingFruit;
using Whale.Dichoptic.NumbersInOrder;
using Whale.Dichoptic.SpaceShooter;
using Whale.Dichoptic.SwingingCannon;
using Whale.Runners.TortoiseHare;

namespace Whale.Tests.Games;

/// <summary>The games that show something to the trained eye alone: what each eye sees of it, pixel by pixel.</summary>
public class OneEyeTests
{
    /// <summary>A fourteenth of the full light, as the screen shows it.</summary>
    const float Dark = 0.3f;

    /// <summary>By so little the waves behind a game change from one picture to the next.</summary>
    const float Stillness = 0.02f;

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
            var (all, ground) = Look(Play.Open(Games[name]()).Tap(eye == Eye.Left ? "左眼" : "右眼").Tap("开始").Wait(3), eye);
            var seen = 0;
            for (var y = 0; y < all.Height; y++)
            {
                for (var x = 0; x < all.Width; x++)
                {
                    var (here, beneath) = (Split(all[x, y], eye), Split(ground[x, y], eye));
                    Assert.True(Vector2.Distance(here.Others, beneath.Others) < Stillness, $"A trace at {x}, {y}");
                    if (here.Own < beneath.Own + 0.3f) continue;
                    seen++;
                    Assert.True(beneath.Own < Dark, $"Too bright for the {eye} eye at {x}, {y}");
                }
            }
            Assert.True(seen > 3000, $"Only {seen} points for the {eye} eye");
        }
    }

    /// <summary>The game with and without what belongs to one eye.</summary>
    static (Photo All, Photo Ground) Look(Play play, Eye eye)
    {
        play.World.Focus(false); // The game stands still, so that the pictures can be compared.
        lock (Display.WindowLock)
        {
            play.Look(); // Art is painted for the largest size at which it was shown yet.
            var all = play.Look();
            foreach (var item in play.World.FindAll<Drawable>().Where(drawable => drawable.Eye == eye)) item.IsEnabled = false;
            return (all, play.Look());
        }
    }

    /// <summary>The light in the channel of one eye, and in the others.</summary>
    static (float Own, Vector2 Others) Split(Color color, Eye eye) =>
        eye == Eye.Left ? (color.B, new(color.R, color.G)) : (color.R, new(color.G, color.B));
}
