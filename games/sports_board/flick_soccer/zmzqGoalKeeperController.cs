namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Moves the goalkeeper's disc in a penalty shoot-out.</summary>
public sealed class zmzqGoalKeeperController : Component
{
    /// <summary>The x of the goalkeeper in a penalty shoot-out.</summary>
    public const float GoalkeeperX = 13;

    /// <summary>The y of a goalkeeper that a player hasn't grabbed.</summary>
    const float RestingY = -1;

    /// <summary>Largest distance that the computer's goalkeeper moves up or down from a vertical position of 0.</summary>
    const float MaxOffset = 4;

    // A player can drag the goalkeeper between these two positions.
    const float MinY = -7;
    const float MaxY = 6;

    /// <summary>Distance from the disc within which the finger can grab it.</summary>
    const float GrabDistance = zmzqplayerController.Radius * 2;

    zmzqUnifiedSceneManager game = null!;
    zmzqGlobalGameManager match = null!;
    zmzqPlayerAI team = null!;
    zmzqplayerController disc = null!;
    double startTime;
    Tween? movement;
    bool isDragged;

    /// <summary>Whether the disc is guarding the goal now. While its own team is on turn, it takes the kick instead.</summary>
    bool isGoalkeeper => disc.isInPlace && !match.IsOnTurn(team) && !match.goalHappened && !match.gameIsFinished;

    protected override void OnCreate()
    {
        game = World.Find<zmzqUnifiedSceneManager>()!;
        match = Node.GetInParents<zmzqGlobalGameManager>()!;
        team = Node.GetInParents<zmzqPlayerAI>()!;
        disc = Node.Get<zmzqplayerController>()!;
        startTime = Time.Now + game.startDelay;
    }

    protected override void OnUpdate()
    {
        if (!isGoalkeeper) return;
        // A disc becomes dynamic when it arrives at its position. The ball would push a dynamic goalkeeper away.
        Node.Get<Body2D>()!.Type = BodyType.Kinematic;
        var isMoving = movement is { IsOver: false };
        if (team.isHuman) manualGoalkeeper();
        else if (Time.Now >= startTime && !isMoving) moveGoalkeeper();
    }

    /// <summary>Moves the goalkeeper's disc to the other side of 0, which is a little above the middle of the goal.</summary>
    void moveGoalkeeper()
    {
        var offset = Random.Range(0, MaxOffset);
        var isAboveZero = Node.Position2D.Y >= 0;
        var destination = new Vector2(GoalkeeperX, isAboveZero ? -offset : offset);
        movement = Node.MoveToLocal(destination, 1 / game.moveSpeed).Ease(Ease.Smooth);
    }

    void manualGoalkeeper()
    {
        var finger = World.Pointer.PositionInWorld;
        var isNear = Vector2.Distance(finger, Node.Position2D) < GrabDistance;
        isDragged = Input.IsPointerHeld && (isDragged || isNear);
        Node.Position2D = new(GoalkeeperX, isDragged ? Math.Clamp(finger.Y, MinY, MaxY) : RestingY);
    }
}
