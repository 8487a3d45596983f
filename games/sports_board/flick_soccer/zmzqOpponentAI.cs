namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Plays for the computer: chooses a disc, aims at the ball and flicks the disc.</summary>
public sealed class zmzqOpponentAI : Component
{
    /// <summary>The computer's thinking time before a flick, in seconds.</summary>
    const float Thinking = 1;

    /// <summary>
    /// The computer's thinking time when both teams may flick at any time, in seconds. The long wait gives slow children a chance.
    /// </summary>
    const float CrazyThinking = 2;

    /// <summary>The computer prefers discs that are at least this far behind the ball.</summary>
    const float Behind = 1.5f;

    /// <summary>
    /// The computer aims straight at the ball if the ball and the goal lie in almost the same direction, at most this many degrees apart.
    /// </summary>
    const float StraightAngle = 10;

    /// <summary>
    /// If the disc is more than <c>Height</c> units above or below the ball, the computer aims <c>Offset</c> disc diameters away from the
    /// ball's centre.
    /// </summary>
    static readonly (float Height, float Offset)[] Aims = [(3, 1 / 1.25f), (2, 1 / 1.6f), (1, 1 / 2f), (0.5f, 1 / 2.5f)];

    /// <summary>Shortest and longest additional thinking time before a penalty kick, in seconds.</summary>
    const float MinWait = 2.5f, LongestWait = 5;

    /// <summary>In a penalty kick, the computer aims above or below the ball's centre, by a random distance in this range.</summary>
    const float MinOffset = 0.3f, MaxOffset = 0.85f;

    public required MatchRules rules;

    zmzqGlobalGameManager match = null!;
    zmzqPlayerAI team = null!;
    bool isShooting;

    protected override void OnCreate() => (match, team) = (Node.GetInParents<zmzqGlobalGameManager>()!, Node.Get<zmzqPlayerAI>()!);

    protected override void OnUpdate()
    {
        if (!isShooting && match.MayShoot(team)) Run(shoot());
    }

    IEnumerator<Wait> shoot()
    {
        isShooting = true;
        yield return Wait.Seconds(rules.IsPenalty ? Thinking + Random.Range(MinWait, LongestWait) : rules.IsCrazy ? CrazyThinking : Thinking);
        isShooting = false;
        if (!match.MayShoot(team)) yield break;
        var ball = match.ball.Node.LocalPosition2D;
        var disc = BestShooter(ball);
        var goal = rules.IsPenalty ? ball + new Vector2(0, Random.Range(MinOffset, MaxOffset) * (Random.Chance(0.5f) ? 1 : -1))
            : AimPoint(disc.Node.LocalPosition2D, ball);
        var strength = rules.IsPenalty ? rules.ShootPower : rules.ShootPower * (1 + team.settings.Power / 60f);
        disc.Flick(Vector2.Normalize(goal - disc.Node.LocalPosition2D) * strength);
    }

    zmzqplayerController BestShooter(Vector2 ball) =>
        team.playerTeam.Where(disc => disc.Node.LocalPosition2D.X > ball.X + Behind)
            .MinBy(disc => Vector2.Distance(disc.Node.LocalPosition2D, ball)) ?? Random.Pick(team.playerTeam);

    public static Vector2 AimPoint(Vector2 disc, Vector2 ball)
    {
        var (toGoal, toBall) = (Vector2.Normalize(MatchObjects.Goal * new Vector2(-1, 1) - disc), Vector2.Normalize(ball - disc));
        if (MathF.Acos(Math.Clamp(Vector2.Dot(toGoal, toBall), -1, 1)) * Angles.ToDegrees <= StraightAngle) return ball;
        var height = disc.Y - ball.Y;
        var offset = Aims.FirstOrDefault(aim => MathF.Abs(height) > aim.Height).Offset;
        return ball - new Vector2(0, MathF.Sign(height) * offset * zmzqplayerController.Radius * 2);
    }
}
