using Whale.TapGames.FrogTongue;

namespace Whale.Tests.Games;

public class FrogTongueTests
{
    /// <summary>Distance of the waiting insects from the frog.</summary>
    const float InsectDistance = 4;

    /// <summary>A position on the screen without a button. A tap there shoots out the tongue.</summary>
    static readonly Vector2 Water = new(600, 300);

    readonly Play play = Play.Open(new FrogTongueScene());

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: CatchNextInsect, Score: () => Score);

    zhcGameManager Game => play.Get<zhcGameManager>();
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
            var insectCount = Math.Min(wave, 6);
            var bombCount = wave < 6 ? 0 : 1;
            Assert.Equal(insectCount, Insects.Count(insect => !insect.IsBomb));
            Assert.Equal(bombCount, Insects.Count(insect => insect.IsBomb));
            Assert.All(Insects, insect => Assert.Equal(InsectDistance, insect.Node.Position2D.Length(), 0.01f));

            if (wave == 6) Catch(isBomb: true);
            for (var i = 0; i < insectCount; i++) Catch(isBomb: false);
            Assert.Empty(Insects);
            play.Wait(0.5f);
        }
        Assert.Equal(1 + 2 + 3 + 4 + 5 + 6 + 6 - 1, Score);
    }

    /// <summary>Waits until the frog faces an insect or a bomb, taps the water, and waits until the tongue is back.</summary>
    void Catch(bool isBomb)
    {
        play.Until(() => Insects.Exists(insect => insect.IsBomb == isBomb && IsInFrontOfFrog(insect)));
        play.Tap(Water);
        play.Until(() => Tongues.Count == 0);
    }

    bool IsInFrontOfFrog(zhcInsect insect)
    {
        var frogDirection = Angles.Direction(Game.frog.Node.LocalAngle + 90);
        return Vector2.Dot(frogDirection, DirectionOf(insect)) > 0.998f; // within 4 degrees
    }

    /// <summary>Returns the direction from the frog, which sits in the middle of the world, to an insect.</summary>
    static Vector2 DirectionOf(zhcInsect insect) => Vector2.Normalize(insect.Node.Position2D);

    [Fact]
    public void A_child_who_aims_catches_several_times_as_much_as_blind_taps()
    {
        var lookingScore = PlayMinute(CatchNextInsect);
        var blindScore = PlayMinute(child => child.TapBlindly());
        Assert.InRange(lookingScore, 20, 60);
        Assert.InRange(blindScore, 0, lookingScore / 3);
    }

    int PlayMinute(Action<SimulatedChild> act)
    {
        play.Tap("开始");
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child));
        var score = Score;
        play.Tap(Key.Escape).Wait(1);
        return score;
    }

    /// <summary>Taps if the frog will face an insect after the child's reaction time.</summary>
    void CatchNextInsect(SimulatedChild child)
    {
        // The tongue can't shoot out again before it is back. A caught insect comes closer to the frog with it.
        var caughtInsect = Insects.Find(insect => insect.Node.Position2D.Length() < InsectDistance - 0.1f);
        if (caughtInsect)
        {
            var secondsUntilTongueIsBack = caughtInsect.Node.Position2D.Length() / zhcFrog.tongueSpeed;
            if (secondsUntilTongueIsBack > child.Reaction) return;
        }
        else if (Tongues.Count > 0)
        {
            return;
        }

        var frogAngle = Game.frog.Node.LocalAngle + 90 + zhcFrog.rotationSpeed * child.Reaction;
        var frogDirection = Angles.Direction(frogAngle);
        var otherInsects = Insects.Where(insect => !insect.IsBomb && insect != caughtInsect);
        // The frog may miss the direction of an insect by 8 degrees.
        var willFaceInsect = otherInsects.Any(insect => Vector2.Dot(frogDirection, DirectionOf(insect)) > 0.99f);
        if (willFaceInsect) child.Tap(Water);
    }

    [Fact]
    public void The_frog_has_one_tongue_that_comes_back_empty_after_a_miss_and_keeps_turning_meanwhile()
    {
        play.Tap(Key.Space); // has no effect before the round begins
        play.Tap("开始");
        Assert.Empty(Tongues);

        // The frog now faces away from the only insect.
        play.Wait(1.5f).Tap(Water);
        play.Wait(0.3f).Tap(Water); // has no effect while the tongue is out
        play.Wait(0.15f);
        var tongue = Assert.Single(Tongues);
        var tongueLength = tongue.Node.LocalScale.Y; // At a scale of 1, the tongue is one unit long.
        Assert.Equal(zhcFrog.tongueMaxDistance, tongueLength, 0.4f);

        var angle = Game.frog.Node.LocalAngle;
        play.Wait(0.3f);
        var turnedAngle = Angles.Wrap(Game.frog.Node.LocalAngle - angle);
        Assert.Equal(0.3f * zhcFrog.rotationSpeed, turnedAngle, 2f);

        play.Wait(0.25f);
        Assert.Empty(Tongues);
        Assert.Single(Insects);
        play.Tap(Water);
        Assert.Single(Tongues);
    }
}
