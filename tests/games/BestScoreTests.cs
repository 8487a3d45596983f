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
    public void A_child_who_leaves_the_game_during_a_round_keeps_the_score(string game, string key)
    {
        var trial = GameTrial.Open(game);
        var world = trial.Play.World;
        var settingsOfGame = world.Settings;
        var child = new SimulatedChild(trial.Play);
        child.Play(SecondsToPlay, () => trial.Act(child));
        Assert.True(world.Find<Game>()!.IsPlaying);
        Assert.Equal(0, settingsOfGame.GetFloat(key));

        world.LeaveGame();
        trial.Play.Frames(1);
        Assert.Equal("MainScene", world.SceneName);
        Assert.InRange(settingsOfGame.GetFloat(key), 1, float.MaxValue);
    }
}
