namespace Whale.SportsBoard.FlickSoccer;

/// <summary>A shot at the goal, which the guide hand can demonstrate.</summary>
/// <param name="Disc">The disc that the child flicks.</param>
/// <param name="BallPosition">Position of the ball before the shot.</param>
/// <param name="AimPoint">The point in the goal to which the ball rolls.</param>
sealed record GuidedShot(zmzqplayerController Disc, Vector2 BallPosition, Vector2 AimPoint)
{
    /// <summary>Distance between the centres of a disc and the ball when they touch.</summary>
    const float ContactDistance = zmzqplayerController.Radius + zmzqBallManager.Radius;

    /// <summary>Vertical offsets from the middle of the goal to the points at which a shot can aim.</summary>
    static readonly float[] AimOffsets = [0, 1.5f, -1.5f, 3, -3];

    /// <summary>Direction in which the ball has to roll.</summary>
    Vector2 BallDirection => Vector2.Normalize(AimPoint - BallPosition);

    /// <summary>Position of the disc when it hits the ball. It is behind the ball, which rolls straight away from the disc.</summary>
    Vector2 HitPosition => BallPosition - BallDirection * ContactDistance;

    Vector2 DiscPosition => Disc.Node.Position2D;

    /// <summary>Direction in which the disc has to fly.</summary>
    public Vector2 Direction => Vector2.Normalize(HitPosition - DiscPosition);

    /// <summary>Returns the most promising shot of a team.</summary>
    public static GuidedShot Find(zmzqPlayerAI team, zmzqPlayerAI opponents, Vector2 ballPosition)
    {
        var middleOfGoal = Field.GoalCenterAt(team.direction);
        var shots =
            from disc in team.playerTeam
            from offset in AimOffsets
            select new GuidedShot(disc, ballPosition, middleOfGoal + new Vector2(0, offset));
        var allDiscs = team.playerTeam.Concat(opponents.playerTeam).ToArray();
        return shots.MaxBy(shot => shot.Rate(allDiscs))!;
    }

    /// <summary>Rates shots higher if the disc is near, pushes the ball straight towards the goal, and no other disc is in the way.</summary>
    float Rate(zmzqplayerController[] allDiscs)
    {
        var straightness = Vector2.Dot(Direction, BallDirection); // 1 if the disc and the ball move in the same direction
        var distancePenalty = Vector2.Distance(DiscPosition, HitPosition) / 10;
        var discsInTheWay = allDiscs.Count(other => other != Disc && IsInTheWay(other.Node.Position2D));
        return straightness - distancePenalty - discsInTheWay * 0.5f;
    }

    /// <summary>Returns whether another disc at this position would stop the disc or the ball.</summary>
    bool IsInTheWay(Vector2 position) =>
        DistanceToPath(position, DiscPosition, HitPosition) < zmzqplayerController.Radius * 2 ||
        DistanceToPath(position, BallPosition, AimPoint) < ContactDistance;

    static float DistanceToPath(Vector2 position, Vector2 start, Vector2 end)
    {
        var path = end - start;
        var fractionOfPath = Vector2.Dot(position - start, path) / path.LengthSquared();
        var nearestPoint = start + path * Math.Clamp(fractionOfPath, 0, 1);
        return Vector2.Distance(position, nearestPoint);
    }
}
