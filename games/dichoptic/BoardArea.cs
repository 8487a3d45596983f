namespace Whale.Dichoptic;

/// <summary>The area for a board: the whole screen below the row with the back button, the clock and the score.</summary>
static class BoardArea
{
    const float Edge = 20;

    public static Rect Room => new(
        new Vector2(Edge) - Screen.Size / 2,
        Screen.Size / 2 - new Vector2(Edge, Theme.TopRow + Theme.ControlHeight / 2 + Edge));

    /// <summary>
    /// Returns the number of rows and the largest side length with which <paramref name="count"/> squares fit into the area.
    /// </summary>
    public static (int Rows, float Side) Fit(int count) => Enumerable.Range(1, count)
        .Select(rows => (rows, MathF.Min(Room.Size.X / MathF.Ceiling((float)count / rows), Room.Size.Y / rows))).MaxBy(fit => fit.Item2);
}
