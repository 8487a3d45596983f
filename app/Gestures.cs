namespace Whale.App;

/// <summary>What an unseen player does, each thing at its time. Points count from the top left, as in a picture.</summary>
sealed class Gestures
{
    const float TapTime = 0.1f;
    const float DragTime = 0.4f;
    const int DragSteps = 24;

    readonly List<(float Time, Action<Input> Do)> steps = [];

    /// <summary>When the last one is over.</summary>
    public float End => steps.Count == 0 ? 0 : steps.Max(step => step.Time);

    public void Tap(Vector2 point, float time)
    {
        Hold(point, time);
        steps.Add((time + TapTime, input => input.Release()));
    }

    public void Drag(Vector2 from, Vector2 to, float time)
    {
        Hold(from, time);
        for (var i = 1; i <= DragSteps; i++)
        {
            var share = i / (float)DragSteps;
            steps.Add((time + DragTime * share, input => input.MovePointer(OnScreen(Vector2.Lerp(from, to, share)))));
        }
        steps.Add((time + DragTime, input => input.Release()));
    }

    public void Press(Key key, float time)
    {
        steps.Add((time, input => input.Press(key)));
        steps.Add((time + TapTime, input => input.Release(key)));
    }

    /// <summary>Does what is due.</summary>
    public void Play(Input input, double now)
    {
        foreach (var step in steps.Where(step => step.Time <= now).OrderBy(step => step.Time)) step.Do(input);
        steps.RemoveAll(step => step.Time <= now);
    }

    void Hold(Vector2 point, float time)
    {
        steps.Add((time, input => input.MovePointer(OnScreen(point))));
        steps.Add((time, input => input.Press()));
    }

    static Vector2 OnScreen(Vector2 point) => point with { Y = Screen.Size.Y - point.Y };
}
