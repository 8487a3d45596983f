namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The hand links three flames, and fire flies at the enemy.</summary>
sealed class BattleExample : Example
{
    const float CellSize = 112;
    static readonly Vector2[] Way = [new(-130, -56), new(-18, -56), new(94, 56)];
    static readonly GySkillType[] Icons =
        [GySkillType.Fire, GySkillType.Fire, GySkillType.Shield, GySkillType.Water, GySkillType.Stone, GySkillType.Fire];

    protected override float PressSeconds => 0.9f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BFE6F7"));
        var linked = PressShare > 0 ? 1 + (int)(PressShare * 2) : 0;
        for (var i = 0; i < Icons.Length; i++)
        {
            var place = new Vector2(i % 3 * CellSize - 130, i / 3 * CellSize - 56);
            GyIcon.Draw(painter, Rect.Around(place, new(CellSize * 0.9f)), Icons[i], Array.IndexOf(Way, place) is var step and >= 0 && step < linked);
        }
        painter.Draw(Art.Icon("cat-face"), Rect.Around(new(-330, 0), new(130)));
        var flight = Math.Clamp((Moment - 0.78f) / 0.14f, 0, 1);
        painter.Draw(Art.Icon(flight < 1 ? "jack-o-lantern" : "collision"), Rect.Around(new(330, 0), new(130)));
        if (flight is > 0 and < 1) painter.Draw(Art.Icon("fire"), Rect.Around(new(float.Lerp(-250, 300, flight), 0), new(90)));
        DrawHand(painter, PressShare < 0.5f ? Vector2.Lerp(Way[0], Way[1], PressShare * 2) : Vector2.Lerp(Way[1], Way[2], PressShare * 2 - 1));
    }
}
