namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The ball. It reports goals and shots on goal.</summary>
public sealed class zmzqBallManager : Component
{
    public const float Radius = 0.75f;

    /// <summary>Minimum time between two counted shots on goal, in seconds.</summary>
    const float SecondsBetweenShots = 5;

    /// <summary>A slower ball counts as resting.</summary>
    const float MinRollingSpeed = 0.5f;

    /// <summary>Damping of the ball after a goal. It is high, so that the ball stays in the goal during the celebration.</summary>
    const float NetDamping = 12;

    /// <summary>Damping of a ball that counts as resting. It soon stops the ball.</summary>
    const float RestingDamping = 2;

    const float RollingDamping = 0.9f;

    /// <summary>The picture of the ball turns by this many degrees for each unit that the ball rolls.</summary>
    const float DegreesPerUnit = 30;

    /// <summary>A ball that leaves this area is pushed back.</summary>
    static readonly Rect Borders = new(new(-15.3f, -9.8f), new(15.3f, 7.8f));

    // The ball may leave the area between these heights, where the goals are.
    const float GoalBottom = -4.7f;
    const float GoalTop = 2.7f;

    public required Node look;

    public bool isResting => body.Velocity.Length() < MinRollingSpeed;

    zmzqGlobalGameManager match = null!;
    Body2D body = null!;
    Trail trail = null!;
    double nextShotTime;

    protected override void OnCreate()
    {
        match = Node.GetInParents<zmzqGlobalGameManager>()!;
        body = Node.Get<Body2D>()!;
        trail = Node.Get<Trail>()!;
    }

    public void PutAt(Vector2 position)
    {
        Node.LocalPosition2D = position;
        body.Velocity = default;
        trail.Clear();
        look.PunchScale(1.4f);
    }

    protected override void OnFixedUpdate()
    {
        var damping = isResting ? RestingDamping : RollingDamping;
        body.Damping = match.goalHappened ? NetDamping : damping;

        var position = Node.LocalPosition2D;
        var push = Vector2.Zero;
        if (position.Y < Borders.Min.Y) push.Y = 1;
        if (position.Y > Borders.Max.Y) push.Y = -1;
        var isBesideGoal = MathF.Abs(position.X) > Borders.Max.X && position.Y is < GoalBottom or > GoalTop;
        if (isBesideGoal) push.X = -MathF.Sign(position.X);
        if (push != default) body.AddForce(push);
    }

    protected override void OnUpdate()
    {
        look.LocalAngle -= body.Velocity.X * DegreesPerUnit * Time.Delta;
        if (Time.Now < nextShotTime || !match.shootHappened) return;

        var shooter = Array.Find(match.teams, team => match.IsOnTurn(team) && IsNearGoalAttackedBy(team));
        if (!shooter) return;
        shooter.CountShotOnGoal();
        nextShotTime = Time.Now + SecondsBetweenShots;
    }

    /// <summary>Returns whether the ball is close enough to a goal for a shot on goal.</summary>
    bool IsNearGoalAttackedBy(zmzqPlayerAI team)
    {
        var distanceToGoal = Vector2.Distance(Node.LocalPosition2D, Field.GoalCenterAt(team.direction));
        return distanceToGoal <= World.Find<zmzqUnifiedSceneManager>()!.threshold;
    }

    protected override void OnContactStart(Contact contact)
    {
        var tag = contact.OtherNode.Tag;
        if (tag == MatchObjects.OpponentGoalTrigger) match.managePostGoal(match.teams[0]);
        else if (tag == MatchObjects.PlayerGoalTrigger) match.managePostGoal(match.teams[1]);
        else if (tag == MatchObjects.GatePost) Sound.Play(Sounds.Goalpost);
        else if (contact.OtherNode.Get<zmzqplayerController>() != null) Sound.Play(Sounds.Kick);
    }
}
