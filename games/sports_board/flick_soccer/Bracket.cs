namespace Whale.SportsBoard.FlickSoccer;

/// <summary>
/// Draws the bracket of a tournament. The first matches are at the sides, and the winners move towards the cup in the middle.
/// </summary>
public sealed class Bracket : Drawable
{
    public const int Teams = 8;
    public const float Width = 1400, Height = 620;

    const float LineWidth = 10;

    /// <summary>Layout of the flags in each stage: distance from the middle, gap and width.</summary>
    static readonly (float Aside, float Gap, float Size)[] Levels = [(615, 155, 150), (415, 310, 140), (218, 0, 150), (0, 0, 190)];

    int[][] teams = [];
    bool hasNextMatch;
    float shown;

    /// <param name="hasNextMatch">If true, the first two teams of the latest stage play the next match, and are highlighted.</param>
    public void Show(int[][] teams, bool hasNextMatch) => (this.teams, this.hasNextMatch, shown) = (teams, hasNextMatch, 0);

    protected override void OnUpdate() => shown = MathF.Min(1, shown + Time.Delta * 2);

    protected override void Draw(Painter painter)
    {
        for (var level = 1; level < Levels.Length; level++)
            for (var number = 0; number < Teams >> level; number++)
                for (var from = number * 2; from <= number * 2 + 1; from++) DrawPath(painter, Position(level - 1, from), Position(level, number));
        painter.Draw(Props.Won, Rect.Around(new(0, 190), new(170)));
        for (var level = 0; level < Levels.Length; level++)
            for (var number = 0; number < Teams >> level; number++) DrawTeam(painter, level, number);
    }

    static void DrawPath(Painter painter, Vector2 from, Vector2 to)
    {
        var center = (from.X + to.X) / 2;
        painter.Line([Point(from), Point(new(center, from.Y)), Point(new(center, to.Y)), Point(to)]);
    }

    static LinePoint Point(Vector2 position) => new(new Vector3(position, 0), LineWidth, Theme.Mist);

    void DrawTeam(Painter painter, int level, int number)
    {
        var size = new Vector2(1, 0.75f) * Levels[level].Size;
        var isNew = level == teams.Length - 1;
        var isNext = isNew && hasNextMatch && number < 2;
        if (isNew) size *= Ease.OutBack(shown);
        var frame = Rect.Around(Position(level, number), size);
        painter.RoundedRect(frame.Grown(isNext ? 14 : 7), 18, isNext ? Theme.Yellow : Theme.Mist);
        if (level < teams.Length) painter.Draw(Props.Flags[teams[level][number]], frame);
    }

    static Vector2 Position(int level, int number)
    {
        var (aside, gap, _) = Levels[level];
        var aSide = Math.Max(1, (Teams >> level) / 2);
        return new(number < aSide ? -aside : aside, ((aSide - 1) / 2f - number % aSide) * gap);
    }
}
