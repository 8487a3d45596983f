namespace Whale.Tests.Games;

/// <summary>Tests the picture that reminds a child to cover the good eye, in the games that only the trained eye sees.</summary>
public class EyeReminderTests
{
    [Theory]
    [InlineData("FallingFruit")]
    [InlineData("NumbersInOrder")]
    [InlineData("SpaceShooter")]
    [InlineData("SwingingCannon")]
    [InlineData("TortoiseHare")]
    public void Only_a_child_who_sees_nothing_is_reminded_to_cover_the_good_eye(string game)
    {
        Assert.False(IsReminded(GameTrial.Open(game), seconds: 40));

        // The child begins each round, but doesn't know what to do in it. In some games, they score by luck, which delays the reminder.
        var trialWithoutSeeing = GameTrial.Open(game) with { Act = _ => { } };
        Assert.True(IsReminded(trialWithoutSeeing, seconds: 90));
    }

    /// <summary>Returns whether the reminder appears within this many seconds.</summary>
    static bool IsReminded(GameTrial trial, float seconds)
    {
        var reminder = trial.Play.Get<EyeReminder>();
        var hasAppeared = false;
        trial.PlayRounds(seconds, isHasty: false, beforeAction: _ => hasAppeared |= reminder.IsVisible);
        return hasAppeared;
    }
}
