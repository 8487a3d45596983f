using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

public class DragTests
{
    readonly Play play = Play.Open(new SortScene());

    [Fact]
    public void A_correct_drop_is_accepted_and_any_other_one_goes_back()
    {
        var (basket, sea) = (new Vector2(600, 210), new Vector2(1800, 210));
        var fruit = play.World.FindAll<Picture>().First(picture => picture.Art == Art.Emoji("banana"));
        var home = fruit.Node.Position2D;

        foreach (var wrong in new[] { sea, new(1200, 100) })
        {
            play.Down(fruit).MoveTo(wrong);
            Assert.True(Vector2.Distance(wrong - Screen.Size / 2, fruit.Node.Position2D) < 1);
            play.Up().Wait(0.1f);
            play.Down(fruit).MoveTo(wrong).Up().Wait(0.5f); // The child grabs the fruit again while it is still moving back.
            Assert.Equal(home, fruit.Node.Position2D);
        }

        play.Down(fruit).MoveTo(basket + new Vector2(-150, 60)).World.Focus(false);
        play.Frames(1).World.Focus(true);
        play.Up().Wait(0.5f);
        Assert.True(fruit);
        Assert.Equal(home, fruit.Node.Position2D);

        play.Down(fruit).MoveTo(basket + new Vector2(-150, 60)).Up();
        Assert.False(fruit);
    }
}
