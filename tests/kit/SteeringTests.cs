namespace Whale.Tests.Kit;

public class SteeringTests
{
    readonly Play play;
    Button left = null!, right = null!;
    Joystick joystick = null!;
    Picture ship = null!;

    public SteeringTests() => play = Play.Scene(_ =>
    {
        ship = Widgets.WorldPicture(Art.Emoji("rocket"), 2);
        left = Widgets.HoldButton(Icons.Left).At(Anchor.BottomLeft);
        right = Widgets.HoldButton(Icons.Right).At(Anchor.BottomRight);
        joystick = Widgets.Joystick().At(Anchor.Bottom);
    });

    float Direction => Steering.ByButtons(left, right);

    [Fact]
    public void The_last_of_two_held_buttons_steers()
    {
        play.Down(left);
        Assert.Equal(-1, Direction);
        play.Hold(Key.Right, true);
        play.Frames(2);
        Assert.Equal(1, Direction);
        play.Hold(Key.Right, false);
        play.Frames(1);
        Assert.Equal(-1, Direction);
        play.Up().Frames(1);
        Assert.Equal(0, Direction);
    }

    [Fact]
    public void The_joystick_follows_a_finger_and_the_arrow_keys()
    {
        play.Down(joystick).MoveTo(new(Screen.Size.X, 200));
        Assert.Equal(1, joystick.Direction.X, 0.05f);
        play.Up().Frames(1);
        Assert.Equal(default, joystick.Direction);
        play.Hold(Key.Up, true);
        play.Hold(Key.Left, true);
        play.Frames(1);
        Assert.Equal(1, joystick.Direction.Length(), 0.001f);
        Assert.True(joystick.Direction is { X: < -0.7f, Y: > 0.7f });
    }

    [Fact]
    public void A_joystick_and_a_button_can_be_held_at_the_same_time()
    {
        var aside = play.World.Pointer.ScreenPositionOf(joystick.Node) + new Vector2(0, 300);
        play.Touch(1, left).Touch(2, joystick).Touch(2, aside);
        Assert.Equal((-1, Vector2.UnitY), (Direction, joystick.Direction));
        play.Lift(1).Touch(1, right);
        Assert.Equal((1, Vector2.UnitY), (Direction, joystick.Direction));
        play.Lift(2).Frames(1);
        Assert.Equal((1, default), (Direction, joystick.Direction));
    }

    [Fact]
    public void A_ship_that_follows_the_pointer_stops_there_and_stays_on_the_screen()
    {
        play.Down(play.World.Pointer.WorldToScreen(new(3, 2, 0)));
        Steer();
        Assert.True(Vector2.Distance(new(3, 2), ship.Node.Position2D) < 0.01f);
        play.MoveTo(Screen.Size);
        Steer();
        Assert.Equal(new(Screen.Size.X / 108 / 2 - 1, 4), ship.Node.Position2D);
        play.Up();
        Assert.Equal(default, Steering.ToPointer(ship));
    }

    [Fact]
    public void An_aim_follows_the_touched_object_and_keeps_it_after_a_tap()
    {
        ship.Node.Position2D = new(4, 2);
        var aim = play.World.SceneRoot.AddChild("Archer").Add(new Aim { MaxDistance = 1 });
        play.Down(play.World.Pointer.WorldToScreen(new(3.5f, 2, 0))).Frames(1);
        Assert.Equal((new(4, 2), false), (aim.SelectNearest([ship]), aim.IsLockedOn));
        play.Wait(0.5f);
        ship.Node.Position2D = new(7, 2);
        Assert.Equal((new(7, 2), true), (aim.SelectNearest([ship]), aim.IsLockedOn));
        play.MoveTo(play.World.Pointer.WorldToScreen(new(0, 3, 0))).Frames(1);
        Assert.Equal((3, false), (MathF.Round(aim.SelectNearest([ship])!.Value.Y, 3), aim.IsLockedOn));
        play.Up().Frames(1);
        Assert.Null(aim.SelectNearest([ship]));
        play.Down(play.World.Pointer.WorldToScreen(ship.Node.Position));
        aim.SelectNearest([ship]);
        play.Up().Wait(0.5f);
        Assert.Equal((new(7, 2), true), (aim.SelectNearest([ship]), aim.IsLockedOn));
        aim.Deselect();
        Assert.Null(aim.SelectNearest([ship]));
    }

    void Steer()
    {
        for (var frame = 0; frame < 90; frame++)
        {
            ship.Node.Position2D += Steering.ToPointer(ship) * 20 / 60;
            ship.KeepInView();
        }
    }
}
