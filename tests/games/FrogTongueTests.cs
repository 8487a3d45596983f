using Whale.TapGames.FrogTongue;

namespace Whale.Tests.Games;

public class FrogTongueTests
{
    readonly Play play = Play.Open(new FrogTongueScene());
    readonly FrogTonguePlayer player;

    public FrogTongueTests() => player = new(play);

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
            Assert.All(Insects, insect => Assert.Equal(FrogTonguePlayer.InsectDistance, insect.Node.Position2D.Length(), 0.01f));

            if (wave == 6) player.Catch(isBomb: true);
            for (var i = 0; i < insectCount; i++) player.Catch(isBomb: false);
            Assert.Empty(Insects); // A bomb that is left disappears together with the last insect.
            play.Wait(0.5f);
        }
        const int caughtInsects = 1 + 2 + 3 + 4 + 5 + 6 + 6;
        const int caughtBombs = 1;
        Assert.Equal(caughtInsects - caughtBombs, Score);
    }

    [Fact]
    public void A_child_who_aims_catches_several_times_as_much_as_blind_taps()
    {
        var lookingScore = PlayMinute(player.CatchNextInsect);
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

    [Fact]
    public void A_press_before_the_round_has_no_effect()
    {
        play.Tap(Key.Space);
        Assert.Empty(Tongues);
        play.Tap("开始"); // This tap doesn't shoot out the tongue either.
        Assert.Empty(Tongues);
    }

    [Fact]
    public void The_frog_has_one_tongue_that_comes_back_empty_after_a_miss()
    {
        ShootAwayFromInsect();
        play.Wait(0.3f).Tap(FrogTonguePlayer.Water); // has no effect while the tongue is out
        play.Wait(0.15f); // until the tongue is about as long as it gets
        var tongue = Assert.Single(Tongues);
        var tongueLength = tongue.Node.LocalScale.Y; // At a scale of 1, the tongue is one unit long.
        Assert.Equal(Game.frog.tongueMaxDistance, tongueLength, 0.4f);

        play.Wait(0.55f); // until the tongue has come back
        Assert.Empty(Tongues);
        Assert.Single(Insects);
        play.Tap(FrogTonguePlayer.Water);
        Assert.Single(Tongues);
    }

    [Fact]
    public void The_frog_keeps_turning_while_its_tongue_is_out()
    {
        ShootAwayFromInsect();
        var angle = Game.frog.Node.LocalAngle;
        play.Wait(0.3f);
        Assert.Single(Tongues);
        var turnedAngle = Angles.Wrap(Game.frog.Node.LocalAngle - angle);
        Assert.Equal(0.3f * Game.frog.rotationSpeed, turnedAngle, 2f);
    }

    void ShootAwayFromInsect()
    {
        play.Tap("开始").Wait(1.5f); // until the frog faces away from the only insect
        play.Tap(FrogTonguePlayer.Water);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.CatchNextInsect, Score: () => Score);
}
