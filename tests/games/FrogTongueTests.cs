using Whale.TapGames.FrogTongue;

namespace Whale.Tests.Games;

public class FrogTongueTests
{
    static readonly Vector2 Water = new(600, 300);

    readonly Play play = Play.Open(new FrogTongueScene());

    zhcGameManager Game => play.Get<zhcGameManager>();
    internal GameTrial GameTrial => new(play.Tap("开始"), CatchNext, () => Score);

    int Score => int.Parse(Game.scoreText.Text);
    List<zhcInsect> Insects => play.World.FindAll<zhcInsect>();
    List<zhcTongue> Tongues => play.World.FindAll<zhcTongue>();

    /// <summary>The frog catches the first bomb, which costs a point, and leaves the second one alone.</summary>
    [Fact]
    public void Each_wave_adds_an_insect_and_the_last_one_a_bomb_that_costs_a_point()
    {
        play.Tap("开始").Wait(0.5f);
        for (var wave = 1; wave <= 7; wave++)
        {
            var insects = Math.Min(wave, 6);
            Assert.Equal((insects, wave < 6 ? 0 : 1), (Insects.Count(insect => !insect.IsBomb), Insects.Count(insect => insect.IsBomb)));
            Assert.All(Insects, insect => Assert.Equal(4, insect.Node.Position2D.Length(), 0.01f));
            if (wave == 6) Catch(isBomb: true);
            while (insects-- > 0) Catch(isBomb: false);
            Assert.Empty(Insects);
            play.Wait(0.5f);
        }
        Assert.Equal("26", Game.scoreText.Text);
    }

    [Fact]
    public void A_child_who_aims_catches_several_times_as_much_as_blind_taps()
    {
        var dice = new Dice(1);
        var looking = CatchFor(60, CatchNext);
        Assert.InRange(looking, 20, 60);
        Assert.InRange(CatchFor(60, child =>
        {
            if (dice.Chance(0.3f)) child.TapBlindly();
        }), 0, looking / 3);

        int CatchFor(float seconds, Action<SimulatedChild> want)
        {
            play.Tap("开始");
            var child = new SimulatedChild(play);
            child.Play(seconds, () => want(child));
            var score = Score;
            play.Tap(Key.Escape).Wait(1);
            return score;
        }
    }

    [Fact]
    public void The_frog_has_one_tongue_that_comes_back_empty_after_a_miss_and_keeps_turning_meanwhile()
    {
        play.Tap(Key.Space).Tap("开始");
        Assert.Empty(Tongues);
        play.Wait(1.5f).Tap(Water).Wait(0.3f).Tap(Water);
        play.Wait(0.15f);
        Assert.Equal(5, Assert.Single(Tongues).Node.LocalScale.Y, 0.4f);
        var angle = Game.frog.Node.LocalAngle;
        play.Wait(0.3f);
        Assert.Equal(27, Angles.Wrap(Game.frog.Node.LocalAngle - angle), 2f);
        play.Wait(0.25f);
        Assert.Equal((0, 1), (Tongues.Count, Insects.Count));
        play.Tap(Water);
        Assert.Single(Tongues);
    }

    /// <summary>Taps if the frog will face an insect after the child's reaction time.</summary>
    void CatchNext(SimulatedChild child)
    {
        var frog = Game.frog;
        var caught = Insects.Find(insect => insect.Node.Position2D.Length() < 3.9f);
        var rest = caught ? caught.Node.Position2D.Length() / zhcFrog.tongueSpeed : 0;
        if (Tongues.Count > 0 && !caught || rest > child.Reaction) return;
        var soon = Angles.Direction(frog.Node.LocalAngle + 90 + zhcFrog.rotationSpeed * child.Reaction);
        if (Insects.Exists(insect => !insect.IsBomb && insect != caught && Vector2.Dot(soon, Vector2.Normalize(insect.Node.Position2D)) > 0.99f)) child.Tap(Water);
    }

    /// <summary>Waits until the frog faces an insect or a bomb, taps the water, and waits until the tongue is back.</summary>
    void Catch(bool isBomb)
    {
        play.Until(() => Insects.Exists(insect => insect.IsBomb == isBomb && IsBeforeFrog(insect)));
        play.Tap(Water);
        play.Until(() => Tongues.Count == 0);
    }

    bool IsBeforeFrog(zhcInsect insect)
    {
        var ahead = Angles.Direction(play.Get<zhcFrog>().Node.LocalAngle + 90);
        return Vector2.Dot(ahead, Vector2.Normalize(insect.Node.Position2D)) > 0.998f;
    }
}
