namespace Whale.TapGames.TowerStacking;

/// <summary>Slides the current piece back and forth above the tower, until a tap anywhere drops it.</summary>
public sealed class BaObjectController : Component
{
    /// <summary>Name of the line below a piece, which shows where the piece will fall.</summary>
    const string FallLineName = "Way down";

    /// <summary>Units per second.</summary>
    public float autoMoveSpeed = 3;

    /// <summary>Distance that the piece slides from the middle to each side.</summary>
    public float movementBoundary = 3.6f;

    public Button dropButton;

    /// <summary>The piece that slides, or null after it was dropped.</summary>
    Node? controlledObject;

    /// <summary>1 is right, -1 is left.</summary>
    float autoMoveDirection = 1;

    /// <summary>Whether the player has tapped or pressed the button, so that the piece has to drop.</summary>
    bool touchDropRequested;

    /// <summary>Raised with the piece when it starts to fall.</summary>
    public Signal<Node> Dropped { get; } = new();

    protected override void OnStart() => dropButton.OnPress(() => touchDropRequested = true);

    /// <summary>Lets the player drop this piece next.</summary>
    public void SetControlledObject(Node piece)
    {
        controlledObject = piece;
        // The player may have pressed the button before this piece appeared.
        touchDropRequested = false;

        AddFallLine(piece);
        piece.UniformScale = 0.3f;
        piece.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    static void AddFallLine(Node piece) => piece.AddChild(FallLineName).Add(new Line
    {
        Points = { default, new(0, -8) },
        Width = 0.12f,
        Colors = [Theme.White.WithAlpha(0.8f), Theme.White.WithAlpha(0)],
    });

    /// <summary>Leaves the current piece where it is. The player can no longer drop it.</summary>
    public void ReleaseControl() => controlledObject = null;

    protected override void OnUpdate()
    {
        if (!controlledObject) return;
        if (World.Pointer.WasTapped) touchDropRequested = true;
        if (touchDropRequested) DropObject(controlledObject);
        else AutoMoveObject(controlledObject);
    }

    void AutoMoveObject(Node piece)
    {
        var x = piece.Position2D.X + autoMoveDirection * autoMoveSpeed * Time.Delta;
        var hasReachedBoundary = MathF.Abs(x) >= movementBoundary;
        if (hasReachedBoundary)
        {
            x = MathF.CopySign(movementBoundary, x);
            autoMoveDirection = -MathF.Sign(x);
        }
        piece.Position2D = piece.Position2D with { X = x };
    }

    void DropObject(Node piece)
    {
        controlledObject = null;
        piece.StopTweens();
        piece.UniformScale = 1;
        piece.FindChild(FallLineName)!.Destroy();
        piece.Get<Body2D>()!.Type = BodyType.Dynamic;
        piece.Add<Landing>();
        Sound.Play(Sounds.Whoosh);
        Dropped.Raise(piece);
    }
}
