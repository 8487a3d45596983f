using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.App;

/// <summary>Simulates taps, drags and key presses at given times, in a scene that plays off-screen.</summary>
sealed partial class Gestures
{
    const float TapTime = 0.1f;
    const float DragTime = 0.4f;
    const int DragSteps = 24;

    readonly List<(float Time, Action<World> Do)> steps = [];

    /// <summary>Start time in seconds of the gesture that starts last.</summary>
    public float LastBegin { get; private set; }

    /// <summary>Time in seconds at which the last gesture is over.</summary>
    public float End => steps.Count == 0 ? 0 : steps.Max(step => step.Time);

    /// <param name="target">A pixel such as "1200,700", or the name or text of a node.</param>
    /// <param name="when">Seconds, such as "2", or "1-3" to hold the press.</param>
    public void Tap(string target, string when)
    {
        var (from, to) = Span(when, TapTime);
        Hold(target, from);
        steps.Add((to, world => world.Input.Release()));
    }

    public void Drag(string target, string destination, string when)
    {
        var (from, to) = Span(when, DragTime);
        var (start, end) = (default(Vector2), default(Vector2));
        Hold(target, from);
        steps.Add((from, world => (start, end) = (Find(world, target), Find(world, destination))));
        for (var i = 1; i <= DragSteps; i++)
        {
            var fraction = i / (float)DragSteps;
            steps.Add((from + (to - from) * fraction, world => world.Input.MovePointer(Vector2.Lerp(start, end, fraction))));
        }
        steps.Add((to, world => world.Input.Release()));
    }

    public void Press(Key key, string when)
    {
        var (from, to) = Span(when, TapTime);
        steps.Add((from, world => world.Input.Press(key)));
        steps.Add((to, world => world.Input.Release(key)));
    }

    /// <summary>Performs the gestures that are due.</summary>
    public void Play(World world, double now)
    {
        foreach (var step in steps.Where(step => step.Time <= now).OrderBy(step => step.Time)) step.Do(world);
        steps.RemoveAll(step => step.Time <= now);
    }

    void Hold(string target, float time)
    {
        steps.Add((time, world => world.Input.MovePointer(Find(world, target))));
        steps.Add((time, world => world.Input.Press()));
    }

    (float From, float To) Span(string when, float length)
    {
        var seconds = when.Split('-').Select(part => float.Parse(part, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture)).ToArray();
        if (seconds is not [var from, .. var rest] || rest.Length > 1 || rest is [var last] && last <= from) throw new FormatException();
        LastBegin = MathF.Max(LastBegin, from);
        return (from, rest is [var to] ? to : from + length);
    }

    static Vector2 Find(World world, string target)
    {
        if (Point().Match(target) is { Success: true } point)
            return world.ScreenPointAt(new(float.Parse(point.Groups[1].Value), float.Parse(point.Groups[2].Value)));
        return world.FindVisible(target) is { } node ? world.Pointer.ScreenPositionOf(node)
            : throw new UsageException($"\"{target}\" isn't on the screen. Choose one of these texts: {string.Join(", ", world.FindAll<Label>().Select(label => label.Text))}.");
    }

    [GeneratedRegex(@"^(\d+),(\d+)$")]
    private static partial Regex Point();
}
