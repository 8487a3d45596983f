using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>The hand taps the arrow that points to the gap in a sinking floor, and the whale gets through.</summary>
sealed class ClimbDemo(EyePair whale) : Demo
{
    const float Gap = 130, GapWidth = 290;

    /// <summary>Screen points per world unit.</summary>
    const float Unit = 70;

    static readonly Vector2 Arrow = new(285, -215);

    Node floor = null!;

    public override bool AppearsWhenIdle => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        floor = whale.Node.Parent!.AddChild("Floor");
        floor.UniformScale = Unit;
        var reef = new Vector2(10, 0.9f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            floor.AddChild("Reef").At((Gap + side * GapWidth / 2) / Unit + side * reef.X / 2, 0).Add(new Reef { Size = reef });
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        floor.LocalPosition2D = new(0, float.Lerp(240, -150, LoopProgress));
        whale.Node.LocalPosition2D = new(float.Lerp(-Gap, Gap, Ease.Smooth(Math.Clamp((LoopProgress - 0.46f) / 0.1f, 0, 1))), -95);
        whale.Offset = 20 * MathF.Sin(LoopProgress * MathF.Tau);
    }

    protected override void Draw(Painter painter)
    {
        DrawButton(painter, Arrow with { X = -Arrow.X }, Icons.Left, Theme.Blue, isPressed: false);
        DrawButton(painter, Arrow, Icons.Right, Theme.Blue, IsTapping);
        DrawHand(painter, Arrow);
    }
}
