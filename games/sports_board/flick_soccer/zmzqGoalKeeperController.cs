namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Keeps the goal while the other side kicks: a child's disc follows the finger, the computer's goes up and down.</summary>
public sealed class zmzqGoalKeeperController : Component
{
    /// <summary>How far from the middle it stands.</summary>
    public const float Line = 13;

    /// <summary>Seconds for which it rests at the beginning.</summary>
    const float startDelay = 3;

    /// <summary>Moves in a second.</summary>
    const float moveSpeed = 1.2f;

    /// <summary>How far the computer's goes to either side.</summary>
    const float Reach = 4;

    const float Bottom = -7, Top = 6;

    /// <summary>So near to it the finger takes hold of it.</summary>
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

    /// <summary>Crosses to the other half of the goal.</summary>
    void moveGoalkeeper()
    {
        var height = Random.Range(0, Reach);
        move = Node.MoveTo(new(Line, Node.Position2D.Y >= 0 ? -height : height), 1 / moveSpeed).Ease(Ease.Smooth);
    }

    void manualGoalkeeper()
    {
        var finger = World.Pointer.ToWorld(Input.Pointer);
        isDragged = Input.IsPointerDown && (isDragged || Vector2.Distance(finger, Node.Position2D) < GrabDistance);
        Node.Position2D = new(Line, isDragged ? Math.Clamp(finger.Y, Bottom, Top) : -1);
    }
}
