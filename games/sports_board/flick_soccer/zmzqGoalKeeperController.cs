namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Moves the goalkeeper's disc in a penalty shoot-out.</summary>
public sealed class zmzqGoalKeeperController : Component
{
    /// <summary>Horizontal position of the goalkeeper in a penalty shoot-out.</summary>
    public const float Line = 13;

    /// <summary>Seconds until the computer's goalkeeper begins to move.</summary>
    const float startDelay = 3;

    /// <summary>The computer's goalkeeper moves to the other half of the goal this many times per second.</summary>
    const float moveSpeed = 1.2f;

    /// <summary>Largest distance that the computer's goalkeeper moves up or down from the middle.</summary>
    const float Reach = 4;

    const float Bottom = -7, Top = 6;

    /// <summary>Distance from the disc within which the finger can grab it.</summary>
    const float GrabDistance = zmzqplayerController.Radius * 2;

    zmzqGlobalGameManager match = null!;
    zmzqPlayerAI team = null!;
    zmzqplayerController disc = null!;
    double start;
    Tween? move;
    bool isDragged;

    bool isGoalkeeper => disc.isInPlace && !match.IsOnTurn(team) && !match.goalHappened && !match.gameIsFinished;

    protected override void OnCreate()
    {
        (match, team, disc) = (Node.GetInParents<zmzqGlobalGameManager>()!, Node.GetInParents<zmzqPlayerAI>()!, Node.Get<zmzqplayerController>()!);
        start = Time.Now + startDelay;
    }

    protected override void OnUpdate()
    {
        if (!isGoalkeeper) return;
        Node.Get<Body2D>()!.Type = BodyType.Kinematic;
        if (team.isHuman) manualGoalkeeper();
        else if (Time.Now >= start && move is null or { IsOver: true }) moveGoalkeeper();
    }

    /// <summary>Moves the goalkeeper's disc to the opposite half of the goal.</summary>
    void moveGoalkeeper()
    {
        var height = Random.Range(0, Reach);
        move = Node.MoveToLocal(new(Line, Node.Position2D.Y >= 0 ? -height : height), 1 / moveSpeed).Ease(Ease.Smooth);
    }

    void manualGoalkeeper()
    {
        var finger = World.Pointer.ScreenToWorld(Input.PointerPosition);
        isDragged = Input.IsPointerDown && (isDragged || Vector2.Distance(finger, Node.Position2D) < GrabDistance);
        Node.Position2D = new(Line, isDragged ? Math.Clamp(finger.Y, Bottom, Top) : -1);
    }
}
