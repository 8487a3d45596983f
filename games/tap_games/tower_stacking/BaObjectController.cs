namespace Whale.TapGames.TowerStacking;

/// <summary>Slides the current piece back and forth above the tower, until a tap anywhere drops it.</summary>
public sealed class BaObjectController : Component
{
    /// <summary>Units per second.</summary>
    const float autoMoveSpeed = 3;

    /// <summary>Distance that the piece slides from the middle to each side.</summary>
    const float movementBoundary = 3.6f;

    public Button dropButton;

    Node? controlledObject;
    Action<Node> place = null!;
    float autoMoveDirection = 1;
    bool touchDropRequested;

    protected override void OnStart() => dropButton.OnPress(() => touchDropRequested = true);

    public void SetControlledObject(Node piece, Action<Node> place)
    {
        (controlledObject, this.place, touchDropRequested) = (piece, place, false);
        piece.AddChild("Way down").Add(new Line { Points = { default, new(0, -8) }, Width = 0.12f, Colors = [Theme.White.WithAlpha(0.8f), Theme.White.WithAlpha(0)] });
        piece.UniformScale = 0.3f;
        piece.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    public void ReleaseControl() => controlledObject = null;

    protected override void OnUpdate()
    {
        if (!controlledObject) return;
        touchDropRequested |= World.Pointer.WasPressedInWorld;
        if (touchDropRequested) DropObject(controlledObject);
        else AutoMoveObject(controlledObject);
    }

    void AutoMoveObject(Node piece)
    {
        var x = piece.Position2D.X + autoMoveDirection * autoMoveSpeed * Time.Delta;
        if (MathF.Abs(x) >= movementBoundary) (x, autoMoveDirection) = (MathF.CopySign(movementBoundary, x), -MathF.Sign(x));
        piece.Position2D = piece.Position2D with { X = x };
    }

    void DropObject(Node piece)
    {
        controlledObject = null;
        piece.StopTweens();
        piece.UniformScale = 1;
        piece.FindChild("Way down")!.Destroy();
        piece.Get<Body2D>()!.Type = BodyType.Dynamic;
        piece.Add<Landing>();
        Sound.Play(Sounds.Whoosh);
        place(piece);
    }
}
