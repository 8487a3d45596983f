namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The guide hand draws a line through three identical icons. Flames and bombs damage the enemy, and meat heals the cat.</summary>
sealed class BattleDemo : Demo
{
    const float CellSize = 112, CatX = -330, EnemyX = 330;
    static readonly Vector2[] Path = [new(-130, -56), new(-18, -56), new(94, 56)];
    static readonly (GySkillType Type, Vector2 Position)[] Others = [(GySkillType.Shield, new(94, -56)), (GySkillType.Water, new(-130, 56)), (GySkillType.Stone, new(-18, 56))];
    static readonly GySkillType[] Linked = [GySkillType.Fire, GySkillType.Meat, GySkillType.Bomb];

    /// <summary>The demo doesn't appear during a round, because the guide hand on the board already shows what to do.</summary>
    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 0.9f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE6F7"));
        var skill = Linked[Repetition % Linked.Length];
        var linked = PressProgress > 0 ? 1 + (int)(PressProgress * 2) : 0;
        foreach (var (type, position) in Others) DrawIcon(type, position, false);
        for (var step = 0; step < Path.Length; step++) DrawIcon(skill, Path[step], step < linked);

        var flight = Math.Clamp((LoopProgress - 0.78f) / 0.14f, 0, 1);
        var isForCat = skill == GySkillType.Meat;
        painter.Draw(Art.Emoji("cat-face"), Rect.Around(new(CatX, 0), new(130)));
        painter.Draw(Art.Emoji(flight < 1 || isForCat ? "jack-o-lantern" : "collision"), Rect.Around(new(EnemyX, 0), new(130)));
        if (flight is > 0 and < 1) painter.Draw(GyIcon.PictureOf(skill), Rect.Around(new(isForCat ? float.Lerp(-130, CatX, flight) : float.Lerp(-250, 300, flight), 0), new(90)));
        if (flight == 1 && isForCat) painter.Draw(GyIcon.Heart, Rect.Around(new(CatX, 110), new(80)));
        DrawLinking(painter, CellSize, Path);

        void DrawIcon(GySkillType type, Vector2 position, bool isSelected) => GyIcon.Draw(painter, Rect.Around(position, new(CellSize * 0.9f)), type, isSelected);
    }
}
