namespace Whale.Tests.Kit;

/// <summary>Tests short effects such as messages, shaking and confetti.</summary>
public class EffectsTests
{
    [Fact]
    public void Effects_end_even_if_the_game_is_paused()
    {
        var play = Play.Scene(scene => scene.AddChild("It"));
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

    /// <summary>A message without letters is shown for 0.65 s, and one with six letters for 1.8 s. Then it fades out for 0.35 s.</summary>
    [Theory]
    [InlineData("+10", 0.4f, 1.1f)]
    [InlineData("太快了，等一等！", 1.7f, 2.3f)]
    public void A_longer_message_stays_longer(string text, float secondsFullyVisible, float secondsUntilGone)
    {
        var play = Play.Scene(scene => scene.AddChild("It"));
        var message = play.Get("It").ShowFloatingText(text);

        play.Wait(secondsFullyVisible);
        var alpha = message.Get<FadeGroup>()?.Alpha ?? 1;
        Assert.Equal(1, alpha);

        play.Wait(secondsUntilGone - secondsFullyVisible);
        Assert.True(message.IsDestroyed);
    }

    [Theory]
    [InlineData(-1200, 0)]
    [InlineData(1190, 530)]
    public void A_message_at_the_edge_stays_completely_visible(float x, float y)
    {
        var play = Play.Scene(scene => scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("It").At(x, y));
        play.Get("It").ShowFloatingText("+20  x2.0");
        for (var tenthOfSecond = 0; tenthOfSecond < 10; tenthOfSecond++)
        {
            play.Wait(0.1f);
            var message = play.World.FindAll<Label>().SingleOrDefault();
            if (!message) break;

            var offsetFromCenter = play.World.Pointer.ScreenPositionOf(message.Node) - Screen.Size / 2;
            var farthestCorner = Vector2.Abs(offsetFromCenter) + message.Size / 2;
            var isVisible = farthestCorner.X <= Screen.Size.X / 2 && farthestCorner.Y <= Screen.Size.Y / 2;
            Assert.True(isVisible, $"The message reaches beyond the edge of the screen, to {farthestCorner} from the centre.");
        }
    }

    [Fact]
    public void A_refused_object_shakes_slowly_and_returns_to_its_position()
    {
        var play = Play.Scene(_ => Picture(Art.Emoji("fox"), 200).Named("Fox"));
        var fox = play.Get("Fox");
        fox.MarkWrong();

        // The fox shakes to each side twice. The last time may be too weak to count.
        const int minChanges = 3;
        const int maxChanges = 4;
        var changesOfSide = 0;
        var side = 0;
        for (var frame = 0; frame < 120; frame++)
        {
            play.Frames(1);
            var offset = fox.EffectOffset.X;
            var isInMiddle = MathF.Abs(offset) < 1;
            if (isInMiddle || MathF.Sign(offset) == side) continue;

            side = MathF.Sign(offset);
            changesOfSide++;
        }
        Assert.InRange(changesOfSide, minChanges, maxChanges);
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
        Assert.True(play.World.FindNode("Confetti"));

        game.Open();
        play.Wait(0.5f);
        Assert.False(play.World.FindNode("Confetti"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_effect_appears_at_its_node_on_a_canvas(bool hasBox) // Widgets have a Box, which sets their position.
    {
        var play = Play.Scene(scene =>
        {
            // This node has the same name as the one that holds the effects. The effect must not appear in it.
            scene.AddChild("Overlay");
            var node = scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("It");
            if (hasBox) node.Add<Box>();
            node.LocalPosition2D = new(300, 200);
        });
        play.Get("It").ShowBurst();

        var effect = play.Get("Effect");
        Assert.Equal(new Vector2(300, 200), effect.LocalPosition2D);
        Assert.True(effect.Parent!.Get<Canvas>());
    }
}
