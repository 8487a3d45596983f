namespace Whale.TapGames.MissileDodge;

/// <summary>The guide hand drags the joystick to the side, the plane turns away, and the missile flies past it.</summary>
sealed class DodgeDemo : Demo
{
    protected override float PressSeconds => 1.6f;

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? 1 : -1;
        var pull = IsTapping ? Ease.Smooth(Math.Clamp(PressProgress * 4, 0, 1)) * side : 0;
        var turn = Ease.Smooth(PressProgress);
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4FB3E8"));
        painter.Draw(Props.Atoll, Rect.Around(new(380, 110), new(200, 150)));

        var missile = new Vector2(150 - 30 * side * turn, -250 + 520 * PressProgress);
        painter.SetOrigin(missile, 3 * side);
        painter.Draw(Props.Missile, Rect.Around(default, new(62, 112)));
        painter.SetOrigin(new(150 + side * 190 * turn * turn, 20 + 70 * turn), -side * 80 * turn);
        painter.Draw(Props.Plane, Rect.Around(default, new(170, 170)));
        painter.SetOrigin(default);

        DrawJoystick(painter, new(-280, 0), new(pull, 0));
    }
}
