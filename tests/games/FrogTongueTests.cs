using Whale.TapGames.FrogTongue;

namespace Whale.Tests.Games;

public class FrogTongueTests
{
    static readonly Vector2 Water = new(600, 300);

    readonly Play play = Play.Open(new FrogTongueScene());

    zhcGameManager Game => play.The<zhcGameManager>();
    List<zhcInsect> Insects => play.World.FindAll<zhcInsect>();
    List<zhcTongue> Tongues => play.World.FindAll<zhcTongue>();

    /// <summary>Once the bomb is caught, which costs a point, and once it is left alone.</summary>
    [Fact]
    public void Each_wave_has_one_insect_more_and_the_last_one_a_bomb_that_costs_a_point()
    {
        play.Tap("开始").Wait(0.5f);
        for (var wave = 1; wave <= 7; wave++)
        {
            var insects = Math.Min(wave, 6);
            Assert.Equal((insects, wave < 6 ? 0 : 1), (Insects.Count(one => !one.IsBomb), Insects.Count(one => one.IsBomb)));
            Assert.All(Insects, one => Assert.Equal(4, one.Node.Position2D.Length(), 0.01f));
            if (wave == 6) Catch(isBomb: true);
            while (insects-- > 0) Catch(isBomb: false);
            Assert.Empty(Insects);
            play.Wait(0.5f);
        }
        Assert.Equal("26", Game.scoreText.Text);
    }

    [Fact]
    public void Slow_hands_that_aim_catch_several_times_as_much_as_blind_ones()
    {
        Assert.InRange(Catch((child, isBefore) =>
        {
            if (isBefore) child.Tap(Water);
        }), 20, 60);
        var dice = new Dice(1);
        Assert.InRange(Catch((child, _) =>
        {
            if (dice.Chance(0.3f)) child.TapBlindly();
        }), 0, 7);

        static int Catch(Action<Beginner, bool> want)
        {
            var play = Play.Open(new FrogTongueScene()).Tap("开始");
            var (child, frog) = (new Beginner(play), play.The<zhcFrog>());
            child.Play(60, () =>
            {
                var soon = Angles.Direction(frog.Node.Angle + 90 + frog.rotationSpeed * Beginner.Delay);
                want(child, play.World.FindAll<zhcInsect>().Exists(one => !one.IsBomb && Vector2.Dot(soon, Vector2.Normalize(one.Node.Position2D)) > 0.99f));
            });
            return int.Parse(play.The<zhcGameManager>().scoreText.Text);
        }
    }

    [Fact]
    public void The_frog_has_one_tongue_which_comes_back_empty_when_it_met_nothing()
    {
        play.Tap("开始").Wait(1.5f).Tap(Water).Wait(0.3f).Tap(Water);
        play.Wait(0.15f);
        Assert.Equal(5, Assert.Single(Tongues).Node.LocalScale.Y, 0.4f);
        play.Wait(0.55f);
        Assert.Equal((0, 1), (Tongues.Count, Insects.Count));
        play.Tap(Water);
        Assert.Single(Tongues);
    }

    /// <summary>Waits until the frog looks at one, taps the water, and waits until the tongue is back.</summary>
    void Catch(bool isBomb)
    {
        while (!Insects.Exists(one => one.IsBomb == isBomb && IsBeforeFrog(one))) play.Frames(1);
        play.Tap(Water);
        while (Tongues.Count > 0) play.Frames(1);
    }

    bool IsBeforeFrog(zhcInsect insect)
    {
        var ahead = Angles.Direction(play.The<zhcFrog>().Node.Angle + 90);
        return Vector2.Dot(ahead, Vector2.Normalize(insect.Node.Position2D)) > 0.998f;
    }
}
