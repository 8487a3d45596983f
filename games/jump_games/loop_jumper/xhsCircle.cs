namespace Whale.Jumps.LoopJumper;

/// <summary>The wheel in the middle of the screen, on which the hamster runs.</summary>
public sealed class xhsCircle : Component
{
    /// <summary>Distance from the centre to the inside of the wheel.</summary>
    public const float Radius = 4.2f;

    const float LineWidth = 0.3f;
    const int segments = 100;

    readonly Line line = new() { Width = LineWidth };

    public Color Color
    {
        set => line.Colors = [value];
    }

    protected override void OnCreate()
    {
        for (var i = 0; i <= segments; i++)
        {
            var angle = i * 360f / segments;
            line.Points.Add(Angles.Direction(angle) * (Radius + LineWidth / 2));
        }
        Node.Add(line);
    }
}
