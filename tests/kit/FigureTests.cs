namespace Whale.Tests.Kit;

/// <summary>Tests a character that walks with an object in its hand.</summary>
public class FigureTests
{
    [Fact]
    public void An_object_in_a_figures_hand_follows_its_movements()
    {
        Figure figure = null!;
        var play = Play.Scene(_ => figure = Widgets.Figure(Art.Emoji("fox"), Theme.Blue, 2));
        var hand = figure.Hand;
        figure.Walk(1);
        play.Wait(0.5f);
        figure.Walk(0);
        play.Wait(1);
        Assert.True(hand.Position.X > 0.2f);
        var rest = hand.Position.Y;

        figure.SwingArm();
        play.Wait(0.15f);
        Assert.True(hand.Position.Y > rest + 0.3f);
        play.Wait(0.5f);
        Assert.Equal(rest, hand.Position.Y, 0.05f);

        figure.IsAiming = true;
        play.Wait(1);
        Assert.True(hand.Position.Y > rest + 0.2f);
        figure.IsAiming = false;

        figure.Walk(-1);
        play.Frames(2);
        Assert.True(hand.Position.X < 0);

        figure.Fall();
        play.Wait(1);
        Assert.True(hand.Position.Y < -0.3f);
        figure.GetUp();
        figure.Walk(0);
        play.Wait(1);
        Assert.Equal(rest, hand.Position.Y, 0.05f);
    }
}
