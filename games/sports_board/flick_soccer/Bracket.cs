namespace Whale.SportsBoard.FlickSoccer;

/// <summary>
/// Draws the bracket of a tournament. The first matches are at the sides, and the winners move towards the cup in the middle.
/// </summary>
public sealed class Bracket : Drawable
{
    /// <summary>Number of teams in the first stage. In each further stage, half of them are left.</summary>
    public const int TeamsAtStart = 8;

    public const float Width = 1400;
    public const float Height = 620;

    const float LineWidth = 10;

    /// <summary>
    /// Layout of the flags in each stage: their distance from the middle of the bracket, the distance between two flags on the same side,
    /// and their width.
    /// </summary>
    static readonly (float FromMiddle, float Spacing, float FlagWidth)[] Stages = [(615, 155, 150), (415, 310, 140), (218, 0, 150), (0, 0, 190)];

    /// <summary>The teams of each stage that has been reached.</summary>
    int[][] teams = [];

    bool hasNextMatch;

    /// <summary>How far the flags of the latest stage have grown, from 0 to 1.</summary>
    float growth;

    /// <param name="hasNextMatch">If true, the first two teams of the latest stage play the next match, and are highlighted.</param>
    public void Show(int[][] teams, bool hasNextMatch)
    {
        this.teams = teams;
        this.hasNextMatch = hasNextMatch;
        growth = 0;
    }

    protected override void OnUpdate() => growth = MathF.Min(1, growth + Time.Delta * 2);

    protected override void Draw(Painter painter)
    {
        for (var stage = 1; stage < Stages.Length; stage++)
        {
            for (var number = 0; number < TeamCount(stage); number++)
            {
                // The winner of these two teams gets here.
                DrawPath(painter, PositionOf(stage - 1, number * 2), PositionOf(stage, number));
                DrawPath(painter, PositionOf(stage - 1, number * 2 + 1), PositionOf(stage, number));
            }
        }
        painter.Draw(Props.Trophy, Rect.Around(new(0, 190), new(170)));
        for (var stage = 0; stage < Stages.Length; stage++)
        {
            for (var number = 0; number < TeamCount(stage); number++) DrawTeam(painter, stage, number);
        }
    }

    static int TeamCount(int stage) => TeamsAtStart >> stage;

    /// <summary>Draws a line with two right angles.</summary>
    static void DrawPath(Painter painter, Vector2 from, Vector2 to)
    {
        var bendX = (from.X + to.X) / 2;
        painter.Line([Point(from), Point(new(bendX, from.Y)), Point(new(bendX, to.Y)), Point(to)]);
    }

    static LinePoint Point(Vector2 position) => new(new Vector3(position, 0), LineWidth, Theme.Mist);

    void DrawTeam(Painter painter, int stage, int number)
    {
        var isReached = stage < teams.Length;
        var isLatestStage = stage == teams.Length - 1;
        var playsNext = isLatestStage && hasNextMatch && number < 2;

        var size = new Vector2(1, 0.75f) * Stages[stage].FlagWidth;
        if (isLatestStage) size *= Ease.OutBack(growth);
        var area = Rect.Around(PositionOf(stage, number), size);
        var borderWidth = playsNext ? 14 : 7;
        painter.RoundedRect(area.Grown(borderWidth), 18, playsNext ? Theme.Yellow : Theme.Mist);
        if (isReached) painter.Draw(Props.Flags[teams[stage][number]], area);
    }

    static Vector2 PositionOf(int stage, int number)
    {
        var (fromMiddle, spacing, _) = Stages[stage];
        var teamsPerSide = Math.Max(1, TeamCount(stage) / 2);
        var isLeft = number < teamsPerSide;
        // The rows of a side are counted from top to bottom.
        var row = number % teamsPerSide;
        var middleRow = (teamsPerSide - 1) / 2f;
        return new(isLeft ? -fromMiddle : fromMiddle, (middleRow - row) * spacing);
    }
}
