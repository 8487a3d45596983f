namespace Whale.Tests.Frame;

/// <summary>
/// Tests which input makes the training time go on. <see cref="Games.TimeAloneTests"/> tests it in all games without any input.
/// </summary>
public class TrainingClockTests
{
    const int Minute = 60;

    static readonly Vector2 Middle = Screen.Size / 2;

    readonly Play play = Play.Scene(_ => { });

    [Fact]
    public void The_time_stands_still_after_a_minute_and_goes_on_with_the_next_input()
    {
        Assert.Equal(Minute, play.CountTraining(5 * Minute));
        play.Tap(Middle);
        Assert.Equal(Minute, play.CountTraining(5 * Minute));
    }

    /// <summary>If an exercise stays open over night, it mustn't use up the next day's training time.</summary>
    [Fact]
    public void Watching_counts_for_half_an_hour_after_the_last_input()
    {
        play.World.SceneRoot.Add<MovingObject>();
        play.UpdateRate = 10; // This is faster, and precise enough.
        Assert.Equal(30 * Minute, play.CountTraining(60 * Minute));
        play.Tap(Middle);
        Assert.Equal(30 * Minute, play.CountTraining(60 * Minute));
    }

    [Fact]
    public void A_key_that_is_only_held_counts_as_one_input()
    {
        play.Hold(Key.Space, isHeld: true);
        Assert.Equal(Minute, play.CountTraining(5 * Minute));
    }

    [Theory]
    [InlineData(8, Minute)] // a trembling mouse on a shiny table
    [InlineData(30, 3 * Minute)]
    public void Only_a_mouse_that_clearly_moves_counts_as_input(float distance, int expectedSeconds)
    {
        play.MoveTo(Middle);
        Assert.Equal(expectedSeconds, play.CountTraining(3 * Minute, MoveBackAndForth));

        void MoveBackAndForth(int second)
        {
            var offset = second % 2 == 0 ? distance : 0;
            play.World.Input.MoveMouse(Middle + new Vector2(offset, 0));
        }
    }
}
