using Whale.Tests.Engine;

namespace Whale.Tests.Vision;

/// <summary>Watches several points of a grating, and counts how often one of them becomes light or dark.</summary>
sealed class GratingWatcher(Grating grating)
{
    /// <summary>
    /// Points at many distances from the centre, from the corner of the largest window (2400 x 1800 points) to the middle. When a pattern
    /// rotates, its outer parts move faster.
    /// </summary>
    static readonly Vector2[] Positions =
    [
        new(1200, 900), new(1200, 540), new(-1190, 320), new(1150, 0),
        new(0, 900), new(-5, 530), new(600, -400), new(70, 30),
    ];

    readonly ScreenCell[] points = [.. Positions.Select(_ => new ScreenCell())];

    /// <summary>The most changes of a point within a second. A flash is two changes: to light and back to dark.</summary>
    public int MaxChanges { get; private set; }

    /// <summary>Looks at the current frame.</summary>
    public void See()
    {
        foreach (var (position, point) in Positions.Zip(points))
        {
            var color = ColorAt(position);
            point.Record(ScreenCell.LightOf(color));
            MaxChanges = Math.Max(MaxChanges, point.Light.Changes);
            MaxChanges = Math.Max(MaxChanges, point.Red.Changes); // flashes in red, which are more dangerous
        }
    }

    Color ColorAt(Vector2 position)
    {
        var (x, y) = GratingRules.ToPattern(grating, position);
        var hasSecondColor = GratingRules.Of(grating.Pattern);
        var isSecond = hasSecondColor(x, y);
        if (GratingRules.AreColorsSwapped(grating)) isSecond = !isSecond;
        return isSecond ? grating.Second : grating.First;
    }
}
