namespace Whale.Dichoptic;

/// <summary>The room for a board: all of the screen below the row with the way back, the time and what the game counts.</summary>
static class BoardArea
{
    const float Edge = 20;

    public static Rect Room => new(
        new Vector2(Edge) - Screen.Size / 2,
        Screen.Size / 2 - new Vector2(Edge, Theme.TopRow + Theme.ControlHeight / 2 + Edge));

    /// <summary>In how many rows so many square things lie when each is as large as it can be, and how large that is.</summary>
    public static (int Rows, float Side) Fit(int count) => Enumerable.Range(1, count)
        .Select(rows => (rows, MathF.Min(Room.Size.X / MathF.Ceiling((float)count / rows), Room.Size.Y / rows))).MaxBy(fit => fit.Item2);
}
