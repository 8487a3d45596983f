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
        play.Wait(4);
        Assert.Equal(default, play.World.ShakeOffset);
        Assert.Empty(play.Get("Overlay").Children);
    }

    [Theory]
    [InlineData("+10", 0.4f, 1.1f)]
    [InlineData("太快了，等一等！", 1.7f, 2.3f)]
    public void A_longer_message_stays_longer(string text, float seen, float gone)
    {
        var play = Play.Scene(scene => scene.AddChild("It"));
        var saying = play.Get("It").ShowFloatingText(text);
        play.Wait(seen);
        Assert.Equal(1, saying.Get<Group>()?.Alpha ?? 1);
        play.Wait(gone - seen);
        Assert.False(saying);
    }

    [Theory]
    [InlineData(-1200, 0)]
    [InlineData(1190, 530)]
    public void A_message_at_the_edge_stays_completely_visible(float x, float y)
    {
        var play = Play.Scene(scene => scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("It").At(x, y));
        play.Get("It").ShowFloatingText("+20  x2.0");
        for (var i = 0; i < 10; i++)
        {
            play.Wait(0.1f);
            var saying = play.World.FindAll<Label>().SingleOrDefault();
            if (!saying) break;
            var position = Vector2.Abs(play.World.Pointer.ScreenPositionOf(saying.Node) - Screen.Size / 2) + saying.Size / 2;
            Assert.True(position.X <= Screen.Size.X / 2 && position.Y <= Screen.Size.Y / 2, $"The message reaches beyond the edge of the screen, to {position} from the centre.");
        }
    }

    [Fact]
    public void A_refused_object_shakes_slowly_and_returns_to_its_position()
    {
        var play = Play.Scene(_ => Picture(Art.Emoji("fox"), 200).Named("Fox"));
        var fox = play.Get("Fox");
        fox.MarkWrong();
        var turns = 0;
        for (var (frame, side) = (0, 0); frame < 120; frame++)
        {
            play.Frames(1);
            var now = MathF.Abs(fox.EffectOffset.X) < 1 ? side : MathF.Sign(fox.EffectOffset.X);
            if (now != side) turns++;
            side = now;
        }
        Assert.InRange(turns, 3, 4);
        Assert.Equal(0, fox.EffectOffset.X, 1e-4f);
    }

    [Fact]
    public void Confetti_falls_over_the_result_but_not_over_the_next_round()
    {
        var (game, over) = (default(Node)!, default(Node)!);
        var play = Play.Scene(_ => Pages(game = Layer(), over = Popup("太棒了！")));
        Celebrate();
        play.Wait(0.1f);
        over.Open();
        play.Wait(0.5f);
        Assert.True(play.World.FindNode("Confetti"));
        game.Open();
        play.Wait(0.5f);
        Assert.False(play.World.FindNode("Confetti"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_effect_appears_at_its_node_on_a_canvas(bool hasBox)
    {
        var play = Play.Scene(scene =>
        {
            scene.AddChild("Overlay"); // a node of the game that has the same name as the effects' own
            var node = scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("It");
            if (hasBox) node.Add<Box>();
            node.LocalPosition2D = new(300, 200);
        });
        play.Get("It").ShowBurst();
        Assert.Equal(new Vector2(300, 200), play.Get("Effect").LocalPosition2D);
        Assert.True(play.Get("Effect").Parent!.Get<Canvas>());
    }
}
