namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Plays for the computer: chooses a disc, aims at the ball and flicks the disc.</summary>
public sealed class zmzqOpponentAI : Component
{
    /// <summary>The computer's thinking time before a flick, in seconds.</summary>
    const float ThinkingSeconds = 1;

    /// <summary>The computer prefers discs that are at least this far behind the ball.</summary>
    const float MinDistanceBehindBall = 1.5f;

    /// <summary>
    /// The computer aims straight at the ball if the ball and the goal lie in almost the same direction, at most this many degrees apart.
    /// </summary>
    const float MaxStraightAngle = 10;

    /// <summary>
    /// If the disc is more than <c>Height</c> units above or below the ball, the computer aims <c>Offset</c> disc diameters away from the
    /// ball's centre. The first entry that fits applies.
    /// </summary>
    static readonly (float Height, float Offset)[] Aims = [(3, 0.8f), (2, 0.625f), (1, 0.5f), (0.5f, 0.4f)];

    // Additional thinking time before a penalty kick.
    const float MinPenaltySeconds = 2.5f;
    const float MaxPenaltySeconds = 5;

    // In a penalty kick, the computer aims above or below the ball's centre, by a random distance in this range.
    const float MinPenaltyOffset = 0.3f;
    const float MaxPenaltyOffset = 0.85f;

    /// <summary>A team with this power would flick its discs twice as hard as one without any.</summary>
    const float PowerForDoubleStrength = 60;

    public required MatchRules rules;

    zmzqGlobalGameManager match = null!;

    /// <summary>The computer's team.</summary>
    zmzqPlayerAI team = null!;

    bool isShooting;

    protected override void OnCreate()
    {
        match = Node.GetInParents<zmzqGlobalGameManager>()!;
        team = Node.Get<zmzqPlayerAI>()!;
    }

    protected override void OnUpdate()
    {
        if (!isShooting && match.MayShoot(team)) Run(shoot());
    }

    /// <summary>Thinks for a while, and then flicks a disc if the computer may still shoot.</summary>
    IEnumerator<Wait> shoot()
    {
        isShooting = true;
        yield return Wait.Seconds(ChooseThinkingSeconds());
        isShooting = false;
        if (!match.MayShoot(team)) yield break;

        var ball = match.ball.Node.LocalPosition2D;
        var disc = ChooseDisc(ball);
        var discPosition = disc.Node.LocalPosition2D;
        var aimPoint = rules.IsPenalty ? ChoosePenaltyAimPoint(ball) : AimPoint(discPosition, ball);
        disc.Flick(Vector2.Normalize(aimPoint - discPosition) * FlickStrength());
    }

    float FlickStrength()
    {
        if (rules.IsPenalty) return rules.ComputerStrength;
        var teamFactor = 1 + team.settings.Power / PowerForDoubleStrength;
        return rules.ComputerStrength * teamFactor;
    }

    float ChooseThinkingSeconds()
    {
        if (rules.IsPenalty) return ThinkingSeconds + Random.Range(MinPenaltySeconds, MaxPenaltySeconds);
        return rules.IsCrazy ? World.Find<zmzqUnifiedSceneManager>()!.forcedCrazyMoveDelay : ThinkingSeconds;
    }

    /// <summary>Chooses the disc behind the ball that is nearest to it, or any disc if none is behind the ball.</summary>
    zmzqplayerController ChooseDisc(Vector2 ball)
    {
        // The computer attacks to the left, so "behind the ball" is to the right of it.
        var discsBehindBall = team.playerTeam.Where(disc => disc.Node.LocalPosition2D.X > ball.X + MinDistanceBehindBall);
        return discsBehindBall.MinBy(disc => Vector2.Distance(disc.Node.LocalPosition2D, ball)) ?? Random.Pick(team.playerTeam);
    }

    Vector2 ChoosePenaltyAimPoint(Vector2 ball)
    {
        var offset = Random.Range(MinPenaltyOffset, MaxPenaltyOffset);
        var isAbove = Random.Chance(0.5f);
        return ball + new Vector2(0, isAbove ? offset : -offset);
    }

    /// <summary>Returns the point at which the computer aims so that the ball rolls towards the left goal.</summary>
    public static Vector2 AimPoint(Vector2 disc, Vector2 ball)
    {
        var toGoal = Vector2.Normalize(Field.LeftGoal.Center - disc);
        var toBall = Vector2.Normalize(ball - disc);
        var angleBetween = MathF.Acos(Math.Clamp(Vector2.Dot(toGoal, toBall), -1, 1)) * Angles.ToDegrees;
        if (angleBetween <= MaxStraightAngle) return ball;

        // The ball rolls away from the centre of the disc that hits it. If a disc comes from above and aims below the ball's centre, it is
        // lower when it hits, so the ball rolls down less steeply. For a disc from below, it is the other way round.
        var height = disc.Y - ball.Y;
        var offset = Aims.FirstOrDefault(aim => MathF.Abs(height) > aim.Height).Offset; // 0 if no entry fits
        return ball - new Vector2(0, MathF.Sign(height) * offset * zmzqplayerController.Radius * 2);
    }
}
