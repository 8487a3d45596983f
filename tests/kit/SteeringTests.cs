using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests steering with buttons, a joystick, keys and the finger.</summary>
public class SteeringTests
{
    const int Thumb = 1;
    const int OtherThumb = 2;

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

    /// <summary>-1 to the left, 1 to the right.</summary>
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

    // ---- The joystick ----

    [Fact]
    public void The_joystick_follows_a_finger()
    {
        var rightEdge = new Vector2(Screen.Size.X, 200);
        play.Down(joystick).MoveTo(rightEdge);
        Assert.Equal(1, joystick.Direction.X, 0.05f);

        play.Up().Frames(1);
        Assert.Equal(default, joystick.Direction);
    }

    [Fact]
    public void Two_arrow_keys_move_the_joystick_diagonally_but_not_further()
    {
        play.Hold(Key.Up, isHeld: true);
        play.Hold(Key.Left, isHeld: true);
        play.Frames(1);
        var upperLeft = Vector2.Normalize(new(-1, 1));
        Assert.True(Vector2.Distance(upperLeft, joystick.Direction) < 0.01f);
    }

    [Fact]
    public void A_joystick_and_a_button_can_be_held_at_the_same_time()
    {
        var aboveJoystick = play.World.Viewport.ScreenPositionOf(joystick.Node) + new Vector2(0, 300);
        play.Touch(Thumb, left);
        play.Touch(OtherThumb, joystick);
        play.Touch(OtherThumb, aboveJoystick); // This thumb is already down, so it slides there.
        Assert.Equal(-1, Direction);
        Assert.Equal(Vector2.UnitY, joystick.Direction);

        play.Lift(Thumb);
        play.Touch(Thumb, right);
        Assert.Equal(1, Direction);
        Assert.Equal(Vector2.UnitY, joystick.Direction);

        play.Lift(OtherThumb).Frames(1);
        Assert.Equal(1, Direction);
        Assert.Equal(default, joystick.Direction);
    }

    [Fact]
    public void A_joystick_follows_the_finger_that_came_down_first()
    {
        var center = play.World.Viewport.ScreenPositionOf(joystick.Node);
        var right = center + new Vector2(100, 0);
        var left = center - new Vector2(100, 0);
        // After a second, the next finger acts as the pointer.
        play.Touch(Thumb, right).Wait(1).Touch(OtherThumb, left).Frames(1);
        Assert.True(joystick.Direction.X > 0);

        play.Lift(Thumb).Frames(1);
        Assert.True(joystick.Direction.X < 0);
    }

    [Fact]
    public void The_showcase_shows_how_far_its_joystick_is_pulled()
    {
        var showcase = Play.Open(new ControlsScene());
        var joystickCenter = showcase.World.Viewport.ScreenPositionOf(showcase.Get("Joystick"));
        showcase.Down(joystickCenter).MoveTo(joystickCenter + new Vector2(0, 300));
        var state = showcase.Texts.Single(text => text.StartsWith("摇杆状态"));
        Assert.Contains("触摸中: True", state);
        Assert.Contains("输入Y: 1.00", state);
    }

    // ---- The finger ----

    [Fact]
    public void A_ship_that_follows_the_pointer_stops_there()
    {
        var goal = new Vector2(3, 2);
        play.Down(OnScreen(goal));
        FollowPointer();
        Assert.True(Vector2.Distance(goal, ship.Node.Position2D) < 0.01f);

        play.Up();
        Assert.Equal(default, Steering.ToPointer(ship));
    }

    [Fact]
    public void A_ship_that_follows_the_pointer_stays_completely_on_the_screen()
    {
        var topRight = Screen.Size;
        play.Down(topRight);
        FollowPointer();
        var halfShip = Vector2.One;
        var expectedPosition = play.World.Viewport.ScreenToWorld(topRight) - halfShip;
        Assert.True(Vector2.Distance(expectedPosition, ship.Node.Position2D) < 0.01f);
    }

    [Fact]
    public void After_a_long_press_an_object_stops_when_the_finger_is_lifted()
    {
        var steering = new SidewaysSteering(ship);
        play.Down(OnScreen(new(4, 0)));
        for (var frame = 0; frame < 60; frame++)
        {
            Assert.Equal(1, steering.UpdateDirection(left, right));
            play.Frames(1);
        }
        play.Up();
        Assert.Equal(0, steering.UpdateDirection(left, right));
    }

    [Fact]
    public void A_short_tap_leads_an_object_to_the_side_until_it_arrives_or_a_button_is_pressed()
    {
        var steering = new SidewaysSteering(ship);
        play.Down(OnScreen(new(4, 0)));
        Steer();
        play.Up();
        for (var i = 0; i < 10; i++) Steer();
        Assert.Equal(4, ship.Node.Position2D.X, tolerance: 0.01f);

        play.Tap(OnScreen(new(-4, 0))).Down(right);
        Steer();
        play.Up().Frames(1);
        var x = ship.Node.Position2D.X;
        Steer();
        Assert.Equal(x, ship.Node.Position2D.X);

        void Steer() => ship.Node.Position2D += new Vector2(steering.UpdateDirection(left, right), 0);
    }

    // ---- Aiming ----

    [Fact]
    public void An_aim_locks_on_to_the_touched_object_after_a_moment()
    {
        var aim = AddAim();
        ship.Node.Position2D = new(4, 2);
        var besideShip = new Vector2(3.5f, 2);
        play.Down(OnScreen(besideShip)).Frames(1);
        Assert.Equal(new(4, 2), aim.AimAtNearest([ship]));
        Assert.False(aim.IsLockedOn);

        play.Wait(0.5f);
        ship.Node.Position2D = new(7, 2); // The aim follows the ship.
        Assert.Equal(new(7, 2), aim.AimAtNearest([ship]));
        Assert.True(aim.IsLockedOn);
    }

    [Fact]
    public void An_aim_follows_a_finger_that_moves_away_and_ends_with_it()
    {
        var aim = AddAim();
        ship.Node.Position2D = new(7, 2);
        play.Down(ship).Frames(1);
        aim.AimAtNearest([ship]);
        play.Wait(0.5f);
        Assert.True(aim.IsLockedOn);

        var awayFromShip = new Vector2(0, 3);
        play.MoveTo(OnScreen(awayFromShip)).Frames(1);
        var aimedPosition = aim.AimAtNearest([ship])!.Value;
        Assert.True(Vector2.Distance(awayFromShip, aimedPosition) < 0.01f);
        Assert.False(aim.IsLockedOn);

        play.Up().Frames(1);
        Assert.Null(aim.AimAtNearest([ship]));
    }

    [Fact]
    public void An_aim_keeps_a_tapped_object_until_it_is_deselected()
    {
        var aim = AddAim();
        ship.Node.Position2D = new(7, 2);
        play.Down(ship);
        aim.AimAtNearest([ship]);
        play.Up().Wait(0.5f);
        Assert.Equal(new(7, 2), aim.AimAtNearest([ship]));
        Assert.True(aim.IsLockedOn);

        aim.Deselect();
        Assert.Null(aim.AimAtNearest([ship]));
    }

    // ---- Helpers ----

    Vector2 OnScreen(Vector2 position) => play.World.Viewport.WorldToScreen(new(position, 0));

    /// <summary>Lets the ship fly to the pointer, which takes less than 90 frames.</summary>
    void FollowPointer()
    {
        const float distancePerFrame = 20f / 60;
        for (var frame = 0; frame < 90; frame++)
        {
            ship.Node.Position2D += Steering.ToPointer(ship) * distancePerFrame;
            ship.KeepInView();
        }
    }

    Aim AddAim() => play.World.SceneRoot.AddChild("Archer").Add(new Aim { MaxDistance = 1 });
}
