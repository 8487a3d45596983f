namespace Whale.Tests.Games;

public class BestScoreTests
{
    /// <summary>Each child still plays their first round after this many seconds.</summary>
    const float SecondsToPlay = 12;

    /// <param name="key">Name of the setting that stores the best score.</param>
    [Theory]
    [InlineData("ColourJump", "HighScore")]
    [InlineData("HeroDash", "record")]
    [InlineData("LoopJumper", "_BESTSCORE")]
    [InlineData("PlanetDefence", "Highscore")]
    [InlineData("ProtectCat", "BestScore")]
    [InlineData("SpaceShooter", "YZ_HighScore")]
    [InlineData("SpeedTunnel", "QM-CD-BestScore-Progresive")]
    [InlineData("ZigZagTunnel", "TunnelGame_HighScore")]
    public void The_score_of_an_unfinished_round_is_saved_every_second_and_when_the_child_leaves(string game, string key)
    {
        var trial = GameTrial.Open(game);
        var world = trial.Play.World;
        var settingsOfGame = world.Settings;
        var child = new SimulatedChild(trial.Play);
        child.Play(SecondsToPlay, () => trial.Act(child));
        Assert.True(world.Find<Game>()!.IsPlaying);
        AssertIsSaved();

        settingsOfGame.Delete(key); // From here on, only leaving the game saves the score.
        world.LeaveGame();
        trial.Play.Frames(1);
        Assert.Equal("MainScene", world.SceneName);
        AssertIsSaved();

        void AssertIsSaved() => Assert.InRange(settingsOfGame.GetFloat(key), 1, float.MaxValue);
    }
}
