namespace Whale.Tests.Kit;

/// <summary>Tests the pause after a wrong answer, during which the player can't tap anything.</summary>
public class CooldownTests
{
    readonly SampleGame game = new();
    readonly Play play;

    public CooldownTests()
    {
        play = Play.Scene(game.Build);
        game.Play();
        play.Frames(1);
    }

    [Fact]
    public void A_cooldown_fades_and_disables_a_button_for_its_time()
    {
        var answer = AddButton("Answer");
        game.CoolDown(1, answer);
        play.Wait(0.5f);
        var alpha = answer.Node.GetAllInChildren<FadeGroup>().Min(group => group.Alpha); // The cooldown adds a group of its own.
        Assert.InRange(alpha, 0.2f, 0.6f);

        play.Wait(0.3f);
        Assert.True(game.IsCoolingDown);
        Assert.False(answer.IsUsable);

        play.Wait(0.4f);
        Assert.False(game.IsCoolingDown);
        Assert.True(answer.IsUsable);
    }

    [Fact]
    public void No_finger_can_tap_an_object_in_the_world_during_its_cooldown()
    {
        var apple = play.World.SceneRoot.AddChild("Apple").Add<CircleCollider>().Node.Add<Apple>();
        game.CoolDown(1, apple);
        play.Touch(1, apple);
        play.Touch(2, apple);
        play.Lift(1);
        play.Lift(2);
        Assert.Equal(0, apple.Taps);

        play.Wait(1);
        play.Tap(apple);
        Assert.Equal(1, apple.Taps);
    }

    [Fact]
    public void A_cooldown_ends_with_its_round()
    {
        var answer = AddButton("Answer");
        game.CoolDown(10, answer);
        game.Lose();
        Assert.False(game.IsCoolingDown);
        Assert.True(answer.IsUsable);
    }

    [Fact]
    public void No_cooldown_begins_after_the_end_of_a_round()
    {
        var answer = AddButton("Answer");
        game.Lose();
        game.CoolDown(10, answer);
        Assert.False(game.IsCoolingDown);
        Assert.True(answer.IsUsable);
    }

    [Fact]
    public void A_disabled_button_is_still_disabled_after_a_cooldown()
    {
        var answer = AddButton("Answer");
        answer.Node.Add(new FadeGroup { IsInteractable = false });
        game.CoolDown(1, answer);
        play.Wait(1.5f);
        Assert.False(game.IsCoolingDown);
        Assert.False(answer.IsUsable);
    }

    [Fact]
    public void A_button_that_the_game_fades_during_a_cooldown_keeps_its_new_opacity()
    {
        const float newAlpha = 0.3f;
        var answer = AddButton("Answer");
        var group = answer.Node.Add(new FadeGroup { Alpha = 0.5f });
        game.CoolDown(1, answer);
        play.Wait(0.5f);
        answer.FadeTo(newAlpha, 0.2f);
        play.Wait(1);
        Assert.Equal(newAlpha, group.Alpha);
    }

    // ---- The ring that shows the remaining time ----

    [Fact]
    public void A_tap_on_a_board_moves_the_ring_to_the_finger()
    {
        var positionOnBoard = new Vector2(800, 500);
        var besideBoard = new Vector2(100, 400);
        var board = game.gamePanel.AddElement(Drawing(new RoundedPanel(), 1000, 600)); // in the middle of the screen
        game.CoolDown(1, board);
        play.Tap(positionOnBoard).Frames(1);
        Assert.Equal(positionOnBoard, RingPosition());

        play.Tap(besideBoard).Frames(1);
        Assert.Equal(positionOnBoard, RingPosition());
    }

    [Fact]
    public void The_ring_never_covers_the_revealed_card()
    {
        var revealed = AddButton("Revealed").At(-500, 0);
        var second = AddButton("Second").At(0, 0);
        var third = AddButton("Third").At(500, 0);
        play.Tap(revealed);
        game.CoolDown(1, second, third); // The ring would appear at the last tap, and so on the revealed card.
        play.Frames(1);
        Assert.False(IsRingVisible());

        play.Tap(revealed).Frames(2);
        Assert.False(IsRingVisible());

        play.Tap(second).Frames(2);
        Assert.True(IsRingVisible());
    }

    Button AddButton(string text) => game.gamePanel.AddElement(Button(text));

    Vector2 RingPosition() => play.World.Viewport.ScreenPositionOf(play.Get("Cooldown ring"));

    bool IsRingVisible()
    {
        var ring = play.World.Find<Ring>();
        return ring && ring.StartFraction < ring.EndFraction; // The ring is an arc between these two fractions of a circle.
    }

    sealed class Apple : Component
    {
        public int Taps { get; private set; }

        protected override void OnPointerPress() => Taps++;
    }
}
