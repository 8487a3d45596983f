namespace Whale.Tests.Kit;

/// <summary>Tests a character that walks with an object in its hand.</summary>
public class FigureTests
{
    [Fact]
    public void An_object_in_a_figures_hand_follows_its_movements()
    {
        Figure figure = null!;
        var play = Play.Scene(_ => figure = Widgets.Figure(Art.Emoji("fox"), Theme.Blue, height: 2));
        var hand = figure.Hand;

        figure.Walk(1); // only turns and animates the figure, which stays at its position
        play.Wait(0.5f);
        figure.Walk(0);
        play.Wait(1);
        Assert.True(hand.Position.X > 0.2f, "The hand isn't in front of a figure that looks to the right.");
        var restingHeight = hand.Position.Y;

        figure.SwingArm();
        play.Wait(0.15f);
        Assert.True(hand.Position.Y > restingHeight + 0.3f, "The hand doesn't rise with the arm.");
        play.Wait(0.5f);
        Assert.Equal(restingHeight, hand.Position.Y, 0.05f);

        figure.IsAiming = true;
        play.Wait(1);
        Assert.True(hand.Position.Y > restingHeight + 0.2f, "The hand stays down while the figure aims.");
        figure.IsAiming = false;

        figure.Walk(-1);
        play.Frames(2);
        Assert.True(hand.Position.X < 0, "The hand isn't in front of a figure that looks to the left.");

        figure.Fall();
        play.Wait(1);
        Assert.True(hand.Position.Y < -0.3f, "The hand doesn't lie on the ground with the figure.");

        figure.GetUp();
        figure.Walk(0);
        play.Wait(1);
        Assert.Equal(restingHeight, hand.Position.Y, 0.05f);
    }
}
