namespace Whale.SportsBoard.FlickSoccer;

/// <summary>
/// A penalty shoot-out with ten kicks. The teams take turns at the same goal, and the other team's disc is the goalkeeper.
/// </summary>
public sealed class zmzqPenaltyController : zmzqGlobalGameManager
{
    const int Kicks = 10;

    static readonly Vector2 penaltyKickStartPosition = new(0, -1);
    static readonly Vector2 penaltyKickGKPosition = new(zmzqGoalKeeperController.GoalkeeperX, -1);

    /// <summary>Number of the next kick, starting at 1. The kicks of both teams count.</summary>
    int penaltyRound = 1;

    protected override Vector2 ballStartingPosition => new(5, -1);

    protected override bool isOver => penaltyRound > Kicks;

    /// <summary>A shoot-out has no time limit. Instead of the time, the scoreboard shows a light for each kick.</summary>
    protected override void BeginTime() => board.ShowPenaltyLights();

    /// <summary>Lets the guide hand demonstrate a kick, or how to move the goalkeeper while the computer kicks.</summary>
    protected override void OnUpdate()
    {
        if (onTurn.isHuman)
        {
            DemonstrateFlick();
            return;
        }
        var goalkeeper = Other(onTurn).playerTeam[0];
        if (MayShoot(onTurn) && goalkeeper.isInPlace) game.ShowGuideHand(goalkeeper, drag: new(0, HandPull));
    }

    protected override void TakePositions(zmzqPlayerAI kicker, float speed)
    {
        kicker.playerTeam[0].goToPosition(penaltyKickStartPosition, speed);
        Other(kicker).playerTeam[0].goToPosition(penaltyKickGKPosition, speed);
    }

    /// <param name="scorer">Not used: both teams shoot at the same goal, so the team that is on turn has scored.</param>
    public override void managePostGoal(zmzqPlayerAI scorer)
    {
        if (goalHappened || gameIsFinished) return;
        updateResultArray(isGoal: true);
        base.managePostGoal(onTurn);
    }

    protected override void Miss()
    {
        updateResultArray(isGoal: false);
        // The base class gives the turn to the other team half a second after a miss.
        TakePositions(Other(onTurn), speed: 1);
        ball.PutAt(ballStartingPosition);
    }

    /// <summary>Shows the result of a kick, and counts it.</summary>
    void updateResultArray(bool isGoal)
    {
        var earlierKicksOfTeam = (penaltyRound - 1) / 2;
        board.ShowKick(onTurn, earlierKicksOfTeam, isGoal);
        penaltyRound++;
    }
}
