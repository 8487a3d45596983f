namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The ball. It reports goals and shots on goal.</summary>
public sealed class zmzqBallManager : Component
{
    public const float Radius = 0.75f;

    /// <summary>A ball that comes this close to the centre of the goal counts as a shot on goal.</summary>
    const float threshold = 8;

    /// <summary>Minimum time between two counted shots on goal, in seconds.</summary>
    const float CheckPause = 5;

    const float SlowSpeed = 0.5f;

    /// <summary>Damping of the ball after a goal. It is high, so that the ball stays in the goal during the celebration.</summary>
    const float NetDamping = 12;

    /// <summary>A ball that leaves this area is pushed back.</summary>
    static readonly Rect Borders = new(new(-15.3f, -9.8f), new(15.3f, 7.8f));
    const float MouthBottom = -4.7f, MouthTop = 2.7f;

    public required Node look;

    public bool isResting => body.Velocity.Length() < SlowSpeed;

    zmzqGlobalGameManager match = null!;
    Body2D body = null!;
    Trail trail = null!;
    double nextCheck;

    protected override void OnCreate() =>
        (match, body, trail) = (Node.GetInParents<zmzqGlobalGameManager>()!, Node.Get<Body2D>()!, Node.Get<Trail>()!);

    public void PutAt(Vector2 position)
    {
        Node.LocalPosition2D = position;
        body.Velocity = default;
        trail.Clear();
        look.PunchScale(1.4f);
    }

    protected override void OnFixedUpdate()
    {
        body.Damping = match.goalHappened ? NetDamping : isResting ? 2 : 0.9f;
        var (position, push) = (Node.LocalPosition2D, Vector2.Zero);
        if (position.Y < Borders.Min.Y) push.Y = 1;
        if (position.Y > Borders.Max.Y) push.Y = -1;
        if (MathF.Abs(position.X) > Borders.Max.X && position.Y is < MouthBottom or > MouthTop) push.X = -MathF.Sign(position.X);
        if (push != default) body.AddForce(push);
    }

    protected override void OnUpdate()
    {
        look.LocalAngle -= body.Velocity.X * 30 * Time.Delta;
        if (Time.Now < nextCheck || !match.shootHappened) return;
        foreach (var team in match.teams)
            if (match.IsOnTurn(team) && Vector2.Distance(Node.LocalPosition2D, MatchObjects.Goal * new Vector2(team.direction, 1)) <= threshold)
            {
                team.CountShotOnGoal();
                nextCheck = Time.Now + CheckPause;
                return;
            }
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Tag == MatchObjects.GatePost) Sound.Play(Sounds.Goalpost);
        else if (contact.OtherNode.Tag == MatchObjects.OpponentGoalTrigger) match.managePostGoal(match.teams[0]);
        else if (contact.OtherNode.Tag == MatchObjects.PlayerGoalTrigger) match.managePostGoal(match.teams[1]);
    }
}
