using Whale.Dichoptic.FallingFruit;
using Whale.Tests.Kit;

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

        // The child begins each round, but doesn't know what to do in it. In some games, they score by luck.
        var trialWithoutSeeing = GameTrial.Open(game) with { Act = _ => { } };
        Assert.True(IsReminded(trialWithoutSeeing, seconds: 60));
    }

    /// <summary>Returns whether the reminder appears within this many seconds.</summary>
    static bool IsReminded(GameTrial trial, float seconds)
    {
        var reminder = trial.Play.Get<EyeReminder>();
        var hasAppeared = false;
        trial.PlayRounds(seconds, isHasty: false, beforeAction: _ => hasAppeared |= reminder.IsVisible);
        return hasAppeared;
    }

    /// <summary>One fruit in four matches by luck.</summary>
    [Fact]
    public void A_child_who_presses_any_fruit_is_reminded_in_each_minute()
    {
        var trial = GameTrial.Open("FallingFruit");
        var buttons = trial.Play.Get<DuGameManager>().fruitButtons;
        var guessingTrial = trial with { Act = child => child.Tap(trial.Play.World.Random.Pick(buttons)) };
        for (var minute = 0; minute < 5; minute++) Assert.True(IsReminded(guessingTrial, seconds: 90));
    }

    /// <summary>In these games, slow children often fail although they see everything. They mustn't keep the good eye covered.</summary>
    [Theory]
    [InlineData("FallingFruit")]
    [InlineData("SwingingCannon")]
    public void A_slow_child_is_reminded_for_less_than_a_tenth_of_the_time(string game)
    {
        var trial = GameTrial.Open(game) with { Seconds = 600 };
        var reminder = trial.Play.Get<EyeReminder>();
        var child = SimulatedChild.Slow(trial.Play);
        var looks = 0;
        var looksWithReminder = 0;
        trial.Run(child, LookAndAct);
        Assert.InRange(looksWithReminder, 0, looks / 10);

        void LookAndAct()
        {
            looks++;
            if (reminder.IsVisible) looksWithReminder++;
            trial.Act(child);
        }
    }

    [Fact]
    public void Successes_neither_interrupt_the_reminder_nor_hasten_the_next_one()
    {
        var game = new SampleGame();
        var play = Play.Scene(game.Build);
        var reminder = EyeReminder(game);
        game.gamePanel.AddElement(reminder);
        game.Play();
        play.Until(() => reminder.IsVisible);

        for (var success = 0; success < 10; success++) reminder.CountSuccess();
        play.Wait(4);
        Assert.True(reminder.IsVisible);
        play.Wait(1);
        Assert.False(reminder.IsVisible);

        // The child may have seen the objects only while the good eye was covered.
        var disappearance = play.World.Time.Now;
        play.Until(() => reminder.IsVisible);
        var pause = play.World.Time.Now - disappearance;
        Assert.InRange(pause, 50, 60);
    }
}
