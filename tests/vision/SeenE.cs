namespace Whale.Tests.Vision;

/// <summary>Measures a black letter E on a white background, in the centre of a screenshot.</summary>
static class SeenE
{
    /// <summary>Returns the height of the E in pixels, and the arrow key for the direction in which its arms point.</summary>
    public static (float Side, Key Open) Measure(Screenshot screenshot)
    {
        const int reach = 160, cells = 15;
        var ink = 0.0;
        var (min, max) = (new Vector2(reach), new Vector2(-reach));
        for (var y = -reach; y < reach; y++)
        {
            for (var x = -reach; x < reach; x++)
            {
                ink += InkAt(x, y);
                if (InkAt(x, y) > 0.5) (min, max) = (Vector2.Min(min, new(x, y)), Vector2.Max(max, new(x + 1, y + 1)));
            }
        }
        var side = (float)Math.Sqrt(ink * 25 / cells);
        var middle = (min + max) / 2; // A small E can be half a pixel off the centre of the screen.

        // Looks at two points near each side of the letter E. Both points are white only on the open side.
        var far = side * 0.4f;
        var near = side * 0.2f;
        Key[] keys = [Key.Up, Key.Down, Key.Left, Key.Right];
        (float X, float Y)[] towards = [(0, -1), (0, 1), (-1, 0), (1, 0)];
        var open = Enumerable.Range(0, 4).MinBy(i =>
        {
            var (x, y) = towards[i];
            return InkBeside(x * far + y * near, y * far + x * near) + InkBeside(x * far - y * near, y * far - x * near);
        });
        return (side, keys[open]);

        double InkAt(int x, int y) => 1 - Math.Pow(screenshot[screenshot.Width / 2 + x, screenshot.Height / 2 + y].G, 2.2);
        double InkBeside(float x, float y) => InkAt((int)MathF.Floor(middle.X + x), (int)MathF.Floor(middle.Y + y));
    }
}
