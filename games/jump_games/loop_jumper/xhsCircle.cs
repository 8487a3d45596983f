namespace Whale.Jumps.LoopJumper;

/// <summary>The wheel in the middle of the screen, on which the hamster runs.</summary>
public sealed class xhsCircle : Component
{
    public const float Radius = 4.2f;

    const float Width = 0.3f;
    const int segments = 100;

    readonly Line line = new() { Width = Width };

    protected override void OnCreate()
    {
        for (var i = 0; i <= segments; i++) line.Points.Add(Angles.Direction(i * 360f / segments) * (Radius + Width / 2));
        Node.Add(line);
    }

    public Color Color
    {
        set => line.Colors = [value];
    }
}
