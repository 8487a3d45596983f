namespace Whale.Tests.Kit;

public class SteeringTests
{
    readonly Play play;
    Button left = null!;
    Button right = null!;
    Joystick joystick = null!;
    Picture ship = null!;

    public SteeringTests() => play = Play.Scene(_ =>
    {
        ship = Widgets.WorldPicture(Art.Emoji("rocket"), 2);
        left = Widgets.ControlButton(Icons.Left).At(Anchor.BottomLeft);
        right = Widgets.ControlButton(Icons.Right).At(Anchor.BottomRight);
        joystick = Widgets.Joystick().At(Anchor.Bottom);
    });

    float Direction => Steering.ByButtons(left, right);

    [Fact]
    public void The_last_of_two_held_buttons_steers()
    {
        play.Down(left);
        Assert.Equal(-1, Direction);

        play.Hold(Key.Right, isHeld: true); // The arrow key presses the right button.
        play.Frames(2);
        Assert.Equal(1, Direction);

        play.Hold(Key.Right, isHeld: false);
        play.Frames(1);
        Assert.Equal(-1, Direction);

        play.Up().Frames(1);
        Assert.Equal(0, Direction);
    }

    [Fact]
    public void The_joystick_follows_a_finger_and_the_arrow_keys()
    {
        var rightEdge = new Vector2(Screen.Size.X, 200);
        play.Down(joystick).MoveTo(rightEdge);
        Assert.Equal(1, joystick.Direction.X, 0.05f);

        play.Up().Frames(1);
        Assert.Equal(default, joystick.Direction);

        play.Hold(Key.Up, isHeld: true);
        play.Hold(Key.Left, isHeld: true);
        play.Frames(1);
        Assert.Equal(1, joystick.Direction.Length(), 0.001f);
        Assert.True(joystick.Direction is { X: < -0.7f, Y: > 0.7f });
    }

    [Fact]
    public void A_joystick_and_a_button_can_be_held_at_the_same_time()
    {
        const int thumb = 1;
        const int otherThumb = 2;
        var aboveJoystick = play.World.Pointer.ScreenPositionOf(joystick.Node) + new Vector2(0, 300);

        play.Touch(thumb, left);
        play.Touch(otherThumb, joystick);
        play.Touch(otherThumb, aboveJoystick); // This thumb is already down, so it slides there.
        Assert.Equal(-1, Direction);
        Assert.Equal(Vector2.UnitY, joystick.Direction);

        play.Lift(thumb);
        play.Touch(thumb, right);
        Assert.Equal(1, Direction);
        Assert.Equal(Vector2.UnitY, joystick.Direction);

        play.Lift(otherThumb).Frames(1);
        Assert.Equal(1, Direction);
        Assert.Equal(default, joystick.Direction);
    }

    [Fact]
    public void A_ship_that_follows_the_pointer_stops_there_and_stays_on_the_screen()
    {
        const float pixelsPerUnit = 108;

        play.Down(play.World.Pointer.WorldToScreen(new(3, 2, 0)));
        FollowPointer();
        Assert.True(Vector2.Distance(new(3, 2), ship.Node.Position2D) < 0.01f);

        play.MoveTo(Screen.Size);
        FollowPointer();
        var topRight = Screen.Size / pixelsPerUnit / 2;
        var halfShip = Vector2.One;
        Assert.Equal(topRight - halfShip, ship.Node.Position2D);

        play.Up();
        Assert.Equal(default, Steering.ToPointer(ship));
    }

    void FollowPointer()
    {
        const float speed = 20;
        for (var frame = 0; frame < 90; frame++)
        {
            ship.Node.Position2D += Steering.ToPointer(ship) * speed / 60;
            ship.KeepInView();
        }
    }

    [Fact]
    public void An_aim_locks_on_to_the_touched_object_after_a_moment()
    {
        var aim = AddAim();
        ship.Node.Position2D = new(4, 2);
        play.Down(play.World.Pointer.WorldToScreen(new(3.5f, 2, 0))).Frames(1);
        var selectedPosition = aim.AimAtNearest([ship]);
        Assert.Equal(new(4, 2), selectedPosition);
        Assert.False(aim.IsLockedOn);

        play.Wait(0.5f);
        ship.Node.Position2D = new(7, 2);
        Assert.Equal(new(7, 2), aim.AimAtNearest([ship]));
        Assert.True(aim.IsLockedOn);
    }

    [Fact]
    public void An_aim_follows_a_finger_that_moves_away_and_ends_with_it()
    {
        var aim = AddAim();
        ship.Node.Position2D = new(7, 2);
        play.Down(play.World.Pointer.WorldToScreen(ship.Node.Position)).Frames(1);
        aim.AimAtNearest([ship]);
        play.Wait(0.5f);
        aim.AimAtNearest([ship]);

        play.MoveTo(play.World.Pointer.WorldToScreen(new(0, 3, 0))).Frames(1);
        var aimedPosition = aim.AimAtNearest([ship])!.Value;
        Assert.Equal(3, aimedPosition.Y, 0.001f);
        Assert.False(aim.IsLockedOn);

        play.Up().Frames(1);
        Assert.Null(aim.AimAtNearest([ship]));
    }

    [Fact]
    public void An_aim_keeps_a_tapped_object_until_it_is_deselected()
    {
        var aim = AddAim();
        ship.Node.Position2D = new(7, 2);
        play.Down(play.World.Pointer.WorldToScreen(ship.Node.Position));
        aim.AimAtNearest([ship]);
        play.Up().Wait(0.5f);
        Assert.Equal(new(7, 2), aim.AimAtNearest([ship]));
        Assert.True(aim.IsLockedOn);

        aim.Deselect();
        Assert.Null(aim.AimAtNearest([ship]));
    }

    Aim AddAim() => play.World.SceneRoot.AddChild("Archer").Add(new Aim { MaxDistance = 1 });
}
