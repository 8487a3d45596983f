namespace Whale.Tests.Kit;

/// <summary>Tests the hand that shows on the first page how to play.</summary>
public class DemoTests
{
    [Fact]
    public void The_hand_drags_while_it_presses()
    {
        DragDemo demo = null!;
        var play = Play.Scene(_ => demo = Drawing(new DragDemo(), 400, 300));
        play.Until(() => demo.IsPressing);
        Assert.Equal(0, demo.FingertipX, 3f);

        play.Wait(DragDemo.Seconds / 2);
        Assert.Equal(DragDemo.Distance / 2, demo.FingertipX, 3f);

        play.Wait(DragDemo.Seconds / 2 - 0.02f); // just before the end of the press
        Assert.True(demo.IsPressing);
        Assert.Equal(DragDemo.Distance, demo.FingertipX, 3f);

        play.Frames(3);
        Assert.False(demo.IsPressing);
    }

    [Fact]
    public void The_hand_is_bright_for_both_eyes_through_red_and_blue_glasses()
    {
        var play = Play.Scene(root => root.Add(new Picture { Art = Demo.Hand, Size = new(3) }));
        var screenshot = play.Screenshot();
        var palm = screenshot[screenshot.Width / 2, screenshot.Height / 2];
        Assert.InRange(palm.R, 0.7f, 1);
        Assert.InRange(palm.B, 0.7f, 1);
    }

    [Fact]
    public void A_child_who_taps_the_demo_is_shown_the_start_button()
    {
        DragDemo demo = null!;
        Button startButton = null!;
        var play = Play.Scene(_ => Pages(
            Panel("Game",
                demo = Drawing(new DragDemo(), 400, 300),
                Row(Button(Icons.Left, "Leave"), startButton = Button(Icons.Play, "Start")))));
        play.Wait(1);
        Assert.Null(play.World.Find<GuideHand>());

        play.Tap(demo).Wait(0.5f);
        Assert.Equal(startButton.Node, play.Get<GuideHand>().Target);
    }

    sealed class DragDemo : Demo
    {
        public const float Seconds = 1;
        public const float Distance = 100;

        public new bool IsPressing => base.IsPressing;
        public float FingertipX => Fingertip.X;

        /// <summary>The target moves to the right while the hand presses it. The demo keeps the fingertip on the target.</summary>
        Vector2 Fingertip => FingertipMovingTo(target: new(Distance * PressProgress, 0));

        protected override float PressSeconds => Seconds;
        protected override void Draw(Painter painter) => DrawHand(painter, Fingertip);
    }
}
