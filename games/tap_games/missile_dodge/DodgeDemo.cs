namespace Whale.TapGames.MissileDodge;

/// <summary>The guide hand drags the joystick to the side, the plane turns away, and the missile flies past it.</summary>
sealed class DodgeDemo : Demo
{
    protected override float PressSeconds => 1.6f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4FB3E8"));
        painter.Draw(Props.Atoll, Rect.Around(new(380, 110), new(200, 150)));

        // The plane turns to the right and to the left alternately.
        var side = Repetition % 2 == 0 ? 1 : -1;
        var turnProgress = Ease.Smooth(PressProgress);
        // The missile is already close when the plane turns, because the game's missiles follow an earlier turn.
        var yBeforeTurn = float.Lerp(-270, -170, Progress(from: 0, to: PressStart));
        var missileY = yBeforeTurn + 440 * PressProgress * PressProgress;
        var missilePosition = new Vector2(150 - 60 * side * turnProgress, missileY);
        painter.SetOrigin(missilePosition, angle: 3 * side);
        painter.Draw(Props.Missile, Rect.Around(default, new(62, 112)));
        // The plane flies up at first, and then more and more to the side.
        var sidewaysOffset = side * 190 * turnProgress * turnProgress;
        var planePosition = new Vector2(150 + sidewaysOffset, 20 + 70 * turnProgress);
        painter.SetOrigin(planePosition, angle: -side * 80 * turnProgress);
        painter.Draw(Props.Plane, Rect.Around(default, new(170, 170)));
        painter.SetOrigin(default);

        // The hand pulls the knob to the edge of the joystick within the first quarter of the turn.
        var pullProgress = Ease.Smooth(Math.Clamp(PressProgress * 4, 0, 1));
        var joystickX = IsPressing ? pullProgress * side : 0;
        DrawJoystick(painter, new(-280, 0), new(joystickX, 0));
    }
}
