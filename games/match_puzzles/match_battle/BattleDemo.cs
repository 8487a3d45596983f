namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The guide hand draws a line through three identical icons. Flames and bombs damage the enemy, and meat heals the cat.</summary>
sealed class BattleDemo : Demo
{
    const float CellSize = 112;
    const float CatX = -330;
    const float EnemyX = 330;

    // Start and duration of the skill's flight, as fractions of the whole demo.
    const float FlightStart = 0.78f;
    const float FlightDuration = 0.14f;

    /// <summary>Positions of the three icons that the hand links.</summary>
    static readonly Vector2[] Path = [new(-130, -56), new(-18, -56), new(94, 56)];

    static readonly (GySkillType Type, Vector2 Position)[] OtherIcons =
    [
        (GySkillType.Shield, new(94, -56)),
        (GySkillType.Water, new(-130, 56)),
        (GySkillType.Stone, new(-18, 56)),
    ];

    /// <summary>Each repetition of the demo shows the next one of these skills.</summary>
    static readonly GySkillType[] ShownSkills = [GySkillType.Fire, GySkillType.Meat, GySkillType.Bomb];

    /// <summary>The demo doesn't appear during a round, because the guide hand on the board already shows what to do.</summary>
    public override bool ReappearsDuringRound => false;

    protected override float PressSeconds => 0.9f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE6F7"));
        var skill = ShownSkills[Repetition % ShownSkills.Length];
        DrawIcons(painter, skill);
        DrawFigures(painter, skill);
        DrawLinking(painter, CellSize, Path);
    }

    void DrawIcons(Painter painter, GySkillType skill)
    {
        // The hand presses the first icon, and reaches the last one at the end of the press.
        var selectedCount = PressProgress > 0 ? 1 + (int)(PressProgress * (Path.Length - 1)) : 0;
        foreach (var (type, position) in OtherIcons) DrawIcon(type, position, isSelected: false);
        for (var i = 0; i < Path.Length; i++) DrawIcon(skill, Path[i], isSelected: i < selectedCount);

        void DrawIcon(GySkillType type, Vector2 position, bool isSelected)
        {
            var area = Rect.Around(position, new(CellSize * 0.9f));
            GyIcon.Draw(painter, area, type, isSelected);
        }
    }

    /// <summary>Draws the cat, the enemy, and the skill that flies to one of them.</summary>
    void DrawFigures(Painter painter, GySkillType skill)
    {
        var flightProgress = Math.Clamp((LoopProgress - FlightStart) / FlightDuration, 0, 1);
        var hasArrived = flightProgress == 1;
        var isForCat = skill == GySkillType.Meat;
        var isEnemyHit = hasArrived && !isForCat;
        var enemy = Art.Emoji(isEnemyHit ? "collision" : "jack-o-lantern");
        painter.Draw(Art.Emoji("cat-face"), Rect.Around(new(CatX, 0), new(130)));
        painter.Draw(enemy, Rect.Around(new(EnemyX, 0), new(130)));

        if (flightProgress is > 0 and < 1)
        {
            // Meat flies from the board to the cat, and any other skill from the cat to the enemy.
            var startX = isForCat ? Path[0].X : CatX + 80;
            var endX = isForCat ? CatX : EnemyX - 30;
            var skillX = float.Lerp(startX, endX, flightProgress);
            painter.Draw(GyIcon.PictureOf(skill), Rect.Around(new(skillX, 0), new(90)));
        }
        if (hasArrived && isForCat) painter.Draw(GyIcon.Heart, Rect.Around(new(CatX, 110), new(80)));
    }
}
