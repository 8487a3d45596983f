namespace Whale.Tests.Kit;

/// <summary>Tests that an object in a character's hand follows the character's movements.</summary>
public class FigureTests
{
    readonly Play play;
    Figure figure = null!;

    /// <summary>The figure's hand. The figure itself is at (0, 0).</summary>
    readonly Node hand;

    /// <summary>Height of the hand while the figure stands still.</summary>
    readonly float restingHeight;

    public FigureTests()
    {
        play = Play.Scene(_ => figure = Widgets.Figure(Art.Emoji("fox"), Theme.Blue, height: 2));
        hand = figure.Hand; // creates the hand, which moves with the figure from now on
        figure.Walk(1); // looks to the right and moves its legs, but stays at its position
        play.Wait(0.5f);
        figure.Walk(0);
        play.Wait(1);
        restingHeight = hand.Position.Y;
    }

    [Fact]
    public void The_hand_is_in_front_of_the_figure_in_both_directions()
    {
        Assert.True(hand.Position.X > 0.2f); // The figure looks to the right.

        figure.Walk(-1);
        play.Frames(2);
        Assert.True(hand.Position.X < 0);
    }

    [Fact]
    public void The_hand_rises_when_the_figure_swings_its_arm()
    {
        figure.SwingArm();
        play.Wait(0.15f);
        Assert.True(hand.Position.Y > restingHeight + 0.3f);

        play.Wait(0.5f);
        Assert.Equal(restingHeight, hand.Position.Y, 0.05f);
    }

    [Fact]
    public void The_hand_stays_up_while_the_figure_aims()
    {
        figure.IsAiming = true;
        play.Wait(1);
        Assert.True(hand.Position.Y > restingHeight + 0.2f);
    }

    [Fact]
    public void The_hand_lies_on_the_ground_with_a_fallen_figure_until_it_gets_up()
    {
        figure.Fall();
        play.Wait(1);
        Assert.True(hand.Position.Y < -0.3f);

        figure.GetUp();
        play.Wait(1);
        Assert.Equal(restingHeight, hand.Position.Y, 0.05f);
    }
}
