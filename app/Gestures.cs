using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.App;

/// <summary>Simulates taps, drags and key presses at given times, in a scene that plays off-screen.</summary>
sealed partial class Gestures
{
    const float TapSeconds = 0.1f;
    const float DragSeconds = 0.4f;
    const int DragSteps = 24;

    /// <summary>The parts of all gestures, such as a press or a movement, with the time in seconds at which each is due.</summary>
    readonly List<(float Time, Action<World> Do)> steps = [];

    /// <summary>Start time in seconds of the gesture that starts last.</summary>
    public float LastStartTime { get; private set; }

    /// <summary>Time in seconds at which all gestures are over, or 0 if there are none.</summary>
    public float End { get; private set; }

    /// <param name="target">A pixel such as "1200,700", or the name or text of a node.</param>
    /// <param name="when">Seconds, such as "2", or "1-3" to hold the press.</param>
    public void Tap(string target, string when)
    {
        var (start, end) = PlanGesture(when, TapSeconds);
        PressPointer(target, start);
        steps.Add((end, world => world.Input.ReleaseMouse()));
    }

    public void Drag(string target, string destination, string when)
    {
        var (start, end) = PlanGesture(when, DragSeconds);
        PressPointer(target, start);

        // The positions are found when the drag begins, because the objects may move.
        var startPosition = default(Vector2);
        var endPosition = default(Vector2);
        steps.Add((start, FindPositions));
        for (var i = 1; i <= DragSteps; i++)
        {
            var fraction = i / (float)DragSteps;
            var time = start + (end - start) * fraction;
            steps.Add((time, world => world.Input.MoveMouse(Vector2.Lerp(startPosition, endPosition, fraction))));
        }
        steps.Add((end, world => world.Input.ReleaseMouse()));

        void FindPositions(World world)
        {
            startPosition = Find(world, target);
            endPosition = Find(world, destination);
        }
    }

    public void Press(Key key, string when)
    {
        var (start, end) = PlanGesture(when, TapSeconds);
        steps.Add((start, world => world.Input.Press(key)));
        steps.Add((end, world => world.Input.Release(key)));
    }

    /// <summary>Performs the gestures that are due.</summary>
    public void Play(World world, double now)
    {
        // Steps for the same time stay in the order in which they were added, because OrderBy is stable.
        var dueSteps = steps.Where(step => step.Time <= now).OrderBy(step => step.Time);
        foreach (var step in dueSteps) step.Do(world);
        steps.RemoveAll(step => step.Time <= now);
    }

    void PressPointer(string target, float time)
    {
        steps.Add((time, world => world.Input.MoveMouse(Find(world, target))));
        steps.Add((time, world => world.Input.PressMouse()));
    }

    /// <summary>Returns the start and the end of a new gesture, and updates <see cref="LastStartTime"/> and <see cref="End"/>.</summary>
    /// <param name="when">A time such as "2", or a span such as "1-3".</param>
    /// <param name="usualSeconds">Duration of the gesture if only its start is given.</param>
    (float Start, float End) PlanGesture(string when, float usualSeconds)
    {
        var times = when.Split('-').Select(ParseSeconds).ToArray();
        if (times.Length > 2) throw new FormatException();
        var start = times[0];
        var end = times.Length == 2 ? times[1] : start + usualSeconds;
        if (end <= start) throw new FormatException();
        LastStartTime = MathF.Max(LastStartTime, start);
        End = MathF.Max(End, end);
        return (start, end);
    }

    static float ParseSeconds(string text) => float.Parse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture);

    static Vector2 Find(World world, string target)
    {
        if (Pixel().Match(target) is { Success: true } pixel)
            return world.ScreenPointAt(new(float.Parse(pixel.Groups[1].Value), float.Parse(pixel.Groups[2].Value)));
        return world.Viewport.ScreenPositionOf(FindNode(world, target));
    }

    /// <summary>Returns the visible node with this name or text.</summary>
    public static Node FindNode(World world, string nameOrText)
    {
        if (world.FindByNameOrText(nameOrText) is { } node) return node;
        var visibleTexts = world.FindAll<Label>().Select(label => label.Text);
        throw new UsageException($"\"{nameOrText}\" isn't on the screen. Choose one of these texts: {string.Join(", ", visibleTexts)}.");
    }

    [GeneratedRegex(@"^(\d+),(\d+)$")]
    private static partial Regex Pixel();
}
