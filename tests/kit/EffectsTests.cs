namespace Whale.Tests.Kit;

/// <summary>Tests short effects such as messages, shaking and confetti.</summary>
public class EffectsTests
{
    [Fact]
    public void Effects_end_even_if_the_game_is_paused()
    {
        var play = OpenNode();
        var node = play.Get("It");
        node.ShowFloatingText("+10");
        node.ShowBurst();
        node.MarkCorrect();
        node.MarkWrong();
        Celebrate();
        ShakeScreen();
        play.Wait(0.1f);
        Assert.NotEqual(default, play.World.ShakeOffset);

        play.World.Time.Scale = 0;
        play.Wait(4); // Confetti takes the longest, with 3.5 seconds.
        Assert.Equal(default, play.World.ShakeOffset);
        Assert.Empty(play.Get("Overlay").Children);
    }

    // ---- Messages ----

    [Theory]
    [InlineData("+10", 0.4f, 1.1f)] // shown for 0.65 s, because it has no letters
    [InlineData("太快了，等一等！", 1.7f, 2.3f)] // shown for 1.8 s, because it has six
    public void A_longer_message_stays_longer(string text, float secondsBeforeFading, float secondsAfterFading)
    {
        var play = OpenNode();
        var message = play.Get("It").ShowFloatingText(text);
        play.Wait(secondsBeforeFading);
        var alpha = message.Get<FadeGroup>()?.Alpha ?? 1;
        Assert.Equal(1, alpha);

        play.Wait(secondsAfterFading - secondsBeforeFading);
        Assert.True(message.IsDestroyed);
    }

    [Theory]
    [InlineData(-1200, 0)] // the left edge of the screen
    [InlineData(1190, 530)] // near the upper right corner
    public void A_message_at_the_edge_stays_completely_visible(float x, float y)
    {
        var play = Play.Scene(scene => scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("It").At(x, y));
        play.Get("It").ShowFloatingText("+20  x2.0");
        var screen = Rect.Around(default, Screen.Size).Grown(1); // The message may touch the edge.
        const int tenthsUntilGone = 10;
        for (var tenth = 1; tenth < tenthsUntilGone; tenth++)
        {
            play.Wait(0.1f);
            var message = play.World.FindAll<Label>().Single();
            var positionFromCenter = play.World.Viewport.ScreenPositionOf(message.Node) - Screen.Size / 2;
            var area = Rect.Around(positionFromCenter, message.Size);
            Assert.True(screen.Contains(area.Min) && screen.Contains(area.Max), $"A part of the message is off-screen: {area}");
        }
    }

    // ---- Other effects ----

    [Fact]
    public void A_refused_object_shakes_slowly_and_returns_to_its_position()
    {
        var play = Play.Scene(_ => Picture(Art.Emoji("fox"), 200).Named("Fox"));
        var fox = play.Get("Fox");
        fox.MarkWrong();
        // The fox shakes to each side twice. The last time may be too weak to count.
        var changesOfSide = CountChangesOfSide(play, fox);
        Assert.InRange(changesOfSide, 3, 4);
        Assert.Equal(0, fox.EffectOffset.X, 1e-4f);
    }

    [Fact]
    public void Confetti_falls_over_the_result_but_not_over_the_next_round()
    {
        Node game = null!;
        Node result = null!;
        var play = Play.Scene(_ =>
        {
            game = Layer();
            result = Popup("太棒了！");
            Pages(game, result);
        });
        Celebrate();
        play.Wait(0.1f);

        result.Open();
        play.Wait(0.5f);
        Assert.NotNull(play.World.FindNode("Confetti"));

        game.Open();
        play.Wait(0.5f);
        Assert.Null(play.World.FindNode("Confetti"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_effect_appears_at_its_node_on_a_canvas(bool hasBox) // Widgets have a Box, which sets their position.
    {
        var position = new Vector2(300, 200);
        var play = Play.Scene(scene =>
        {
            // This node has the same name as the one that holds the effects. The effect must not appear in it.
            scene.AddChild("Overlay");
            var node = scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("It");
            if (hasBox) node.Add<Box>();
            node.LocalPosition2D = position;
        });
        play.Get("It").ShowBurst();
        var effect = play.Get("Effect");
        Assert.Equal(position, effect.LocalPosition2D);
        Assert.NotNull(effect.Parent!.Get<Canvas>());
    }

    // ---- Helpers ----

    static Play OpenNode() => Play.Scene(scene => scene.AddChild("It"));

    /// <summary>Plays two seconds, and counts how often a shaking node moves from one side of its position to the other.</summary>
    static int CountChangesOfSide(Play play, Node node)
    {
        var changes = 0;
        var side = 0; // -1 is left, 1 is right
        for (var frame = 0; frame < 120; frame++)
        {
            play.Frames(1);
            var offset = node.EffectOffset.X;
            var isInMiddle = MathF.Abs(offset) < 1;
            if (isInMiddle || MathF.Sign(offset) == side) continue;

            side = MathF.Sign(offset);
            changes++;
        }
        return changes;
    }
}
