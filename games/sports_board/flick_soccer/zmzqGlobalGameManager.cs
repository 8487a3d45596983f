namespace Whale.SportsBoard.FlickSoccer;

/// <summary>
/// Runs a match. It decides whose turn it is, counts the goals and ends the match. In the names of this class, a round is one team's turn.
/// </summary>
public class zmzqGlobalGameManager : Component
{
    /// <summary>Speed for <see cref="zmzqplayerController.goToPosition"/> when the discs return to their positions after a goal.</summary>
    const float KickOffSpeed = 0.6f;

    /// <summary>Length of the drag that the guide hand demonstrates, in screen points.</summary>
    protected const float HandPull = 170;

    public required MatchRules rules;

    /// <summary>Both teams. The first one attacks to the right.</summary>
    public required zmzqPlayerAI[] teams;
    public required zmzqBallManager ball;
    public required AimArrow aim;

    /// <summary>Whether a team has scored and the other one hasn't got the turn yet.</summary>
    public bool goalHappened;

    /// <summary>Whether a disc has been flicked in this turn, and no goal has followed.</summary>
    public bool shootHappened;

    public bool gameIsFinished;

    protected zmzqUnifiedSceneManager game = null!;
    protected Scoreboard board = null!;
    protected zmzqPlayerAI onTurn = null!;

    /// <summary>Seconds between a flick and the next turn. The wait is short if both teams may flick at any time.</summary>
    float timeStepToAdvanceRound => rules.IsCrazy ? 1 : 3;

    bool isAgainstComputer => !teams[1].isHuman;

    /// <summary>Position of the ball at the start and after a goal.</summary>
    protected virtual Vector2 ballStartingPosition => Field.KickOffPosition;

    /// <summary>Whether the match ends, even if there is time left.</summary>
    protected virtual bool isOver => teams.Any(team => team.goals > game.goalLimit);

    public bool IsOnTurn(zmzqPlayerAI team) => rules.IsCrazy || team == onTurn;

    public bool MayShoot(zmzqPlayerAI team) => team.canShoot && !goalHappened && !gameIsFinished;

    protected override void OnStart()
    {
        game = World.Find<zmzqUnifiedSceneManager>()!;
        board = World.Find<Scoreboard>()!;
        board.Begin(teams);
        BeginTime();
        aim.Hide();
        onTurn = teams[0];
        TakePositions(onTurn, speed: 1);
        ball.PutAt(ballStartingPosition);
        roundTurnManager();
        After(1.5f, () => Sound.Play(Sounds.Whistle));
        Run(playCrowdChants());
    }

    protected virtual void BeginTime() => board.StartClock(rules.Seconds, manageGameFinishState);

    protected override void OnUpdate()
    {
        DemonstrateFlick();
        if (shootHappened || goalHappened || gameIsFinished) return;
        var fractionOfTurn = Time.Delta / onTurn.shootTime;
        onTurn.timeLeft -= fractionOfTurn;
        if (onTurn.timeLeft <= 0) setNewRound(Other(onTurn));
    }

    protected zmzqPlayerAI Other(zmzqPlayerAI team) => team == teams[0] ? teams[1] : teams[0];

    /// <summary>Gives the turn to a team.</summary>
    void setNewRound(zmzqPlayerAI next)
    {
        onTurn = next;
        roundTurnManager();
    }

    /// <summary>Allows the team that is on turn to shoot, and gives both teams their full time again.</summary>
    void roundTurnManager()
    {
        if (goalHappened || gameIsFinished) return;
        shootHappened = false;
        foreach (var team in teams)
        {
            team.canShoot = IsOnTurn(team);
            team.timeLeft = 1;
        }
    }

    /// <summary>Lets the guide hand demonstrate a flick. The hand pulls a disc back, away from the goal.</summary>
    protected void DemonstrateFlick()
    {
        if (!onTurn.isHuman || !MayShoot(onTurn) || !ball.isResting) return;

        var shot = GuidedShot.Find(onTurn, Other(onTurn), ball.Node.Position2D);
        if (shot.Disc.isInPlace) game.ShowGuideHand(shot.Disc, drag: -shot.Direction * HandPull);
    }

    /// <summary>Passes the turn to the other team a few seconds after a flick.</summary>
    public void managePostShoot(zmzqPlayerAI shooter)
    {
        shooter.canShoot = false;
        shootHappened = true;
        Run(PassTurn(shooter));
    }

    IEnumerator<Wait> PassTurn(zmzqPlayerAI shooter)
    {
        // A goal has its own coroutine, which also passes the turn.
        for (var seconds = 0f; seconds < timeStepToAdvanceRound; seconds += Time.Delta)
        {
            if (goalHappened) yield break;
            yield return Wait.NextFrame;
        }
        Miss();
        yield return Wait.Seconds(0.5f);
        // A penalty shoot-out is over after its last kick, even if this kick has missed.
        if (isOver) manageGameFinishState();
        else if (!goalHappened) setNewRound(Other(shooter));
    }

    /// <summary>Override to handle a flick that didn't score.</summary>
    protected virtual void Miss()
    {
    }

    /// <summary>Counts a goal, celebrates it, and then gives the turn to the other team. "Post" means "after", not a goalpost.</summary>
    public virtual void managePostGoal(zmzqPlayerAI scorer)
    {
        if (goalHappened || gameIsFinished) return;
        goalHappened = true;
        shootHappened = false;
        scorer.goals++;
        Run(Celebration(scorer));
    }

    IEnumerator<Wait> Celebration(zmzqPlayerAI scorer)
    {
        Sound.Play(Sounds.Net);
        Sound.Play(Sounds.Crowd);
        board.Cheer(scorer);
        if (scorer.isHuman) Burst.ShowAt(Node, ball.Node.Position, BurstLook.Confetti, width: 12);
        MatchObjects.GoalBanner.Instantiate(Node);
        TakePositions(Other(scorer), KickOffSpeed);
        yield return Wait.Seconds(1);
        ball.PutAt(ballStartingPosition);
        yield return Wait.Seconds(2);

        goalHappened = false;
        if (isOver) manageGameFinishState();
        if (gameIsFinished) yield break; // The clock may also have ended the match in the meantime.
        setNewRound(Other(scorer));
        Sound.Play(Sounds.Whistle);
    }

    /// <summary>Sends all discs to their positions. After a goal the computer chooses a random formation.</summary>
    /// <param name="next">The team whose turn is next. It matters only in a penalty shoot-out.</param>
    protected virtual void TakePositions(zmzqPlayerAI next, float speed)
    {
        var choosesRandomly = isAgainstComputer && goalHappened;
        var secondFormation = choosesRandomly ? Random.Range(0, zmzqFormationManager.formations) : Settings.GetFormation("Player2Formation");
        teams[0].changeFormation(Settings.GetFormation("PlayerFormation"), speed);
        teams[1].changeFormation(secondFormation, speed);
    }

    /// <summary>Ends the match and saves its result.</summary>
    void manageGameFinishState()
    {
        if (gameIsFinished) return;
        gameIsFinished = true;
        board.clock.Stop();
        Sound.Play(Sounds.LongWhistle);
        if (isAgainstComputer) SaveResult(isWon: teams[0].goals > teams[1].goals);
        game.EndMatch(teams);
    }

    void SaveResult(bool isWon)
    {
        if (isWon) Settings.Set("PlayerWins", Settings.GetInt("PlayerWins") + 1);
        if (rules.IsInTournament) Settings.SaveTournamentMatch(isWon);
    }

    IEnumerator<Wait> playCrowdChants()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(15, 35));
            Sound.Play(Sounds.Crowd, 0.3f);
        }
    }
}
