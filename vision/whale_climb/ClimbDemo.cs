using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>The hand taps the arrow that points to the gap in a sinking floor, and the whale gets through.</summary>
sealed class ClimbDemo(RedBluePair whale) : Demo
{
    const float GapX = 130;
    const float GapWidth = 290;

    /// <summary>Screen points per world unit.</summary>
    const float PointsPerUnit = 70;

    static readonly Vector2 RightArrow = new(285, -215);

    Node floor = null!;

    public override bool ReappearsDuringRound => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        // The demo draws its arrows and its hand in front of the scene, to which both the whale and the floor belong.
        var scene = whale.Node.Parent!;
        floor = scene.AddChild("Floor");
        // A reef is drawn in world units, as in the game.
        floor.UniformScale = PointsPerUnit;
        AddReef(side: -1);
        AddReef(side: 1);
    }

    /// <param name="side">-1 for the reef on the left of the gap, and 1 for the reef on the right.</param>
    void AddReef(int side)
    {
        var size = new Vector2(10, 0.9f);
        var gapEdge = (GapX + side * GapWidth / 2) / PointsPerUnit;
        floor.AddChild("Reef").At(gapEdge + side * size.X / 2, 0).Add(new Reef { Size = size });
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        floor.LocalPosition2D = new(0, float.Lerp(240, -150, LoopProgress));
        var whaleProgress = Progress(from: PressStart, to: 0.56f);
        var whaleX = float.Lerp(-GapX, GapX, Ease.Smooth(whaleProgress));
        whale.Node.LocalPosition2D = new(whaleX, -95);
        // As in the game, the red and the blue copy of the whale move apart and back together.
        whale.Offset = 20 * MathF.Sin(LoopProgress * MathF.Tau);
    }

    protected override void Draw(Painter painter)
    {
        var leftArrow = RightArrow with { X = -RightArrow.X };
        DrawButton(painter, leftArrow, Icons.Left, Theme.Blue, isPressed: false);
        DrawButton(painter, RightArrow, Icons.Right, Theme.Blue, isPressed: IsPressing);
        DrawHand(painter, RightArrow);
    }
}
