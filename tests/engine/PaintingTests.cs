namespace Whale.Tests;

/// <summary>When art is painted, and how long it is kept.</summary>
public class PaintingTests
{
    readonly Art art;
    int painted;

    public PaintingTests() => art = Art.Draw(10, 10, _ => painted++);

    [Fact]
    public void What_is_hidden_is_painted_when_the_scene_opens()
    {
        Play.Scene(root =>
        {
            var panel = root.AddChild("Panel");
            panel.Hide();
            panel.AddChild("Picture").Add(new Picture { Art = art });
        }).Look();
        Assert.Equal(1, painted);
    }

    [Fact]
    public void What_nothing_shows_any_more_is_let_go()
    {
        var play = Play.Scene(root => root.AddChild("Picture").Add(new Picture { Art = art }));
        play.Look();
        play.World.Load("MainScene");
        for (var frame = 0; frame < 62; frame++) play.Look();
        play.World.Load("MainScene");
        play.Frames(1).Look();
        play.World.Load("Test");
        play.Frames(1).Look();
        Assert.Equal(2, painted);
    }
}
