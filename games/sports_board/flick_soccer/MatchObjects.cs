namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Creates the objects of a match. Each match gets new ones.</summary>
static class MatchObjects
{
    public const string GatePost = "gatePost", PlayerGoalTrigger = "playerGoalTrigger", OpponentGoalTrigger = "opponentGoalTrigger";

    /// <summary>Centre of the right goal.</summary>
    public static readonly Vector2 Goal = Field.LeftGoal.Center * new Vector2(-1, 1);

    const float Bounce = 0.7f;
    const int TeamSize = 5;

    /// <summary>Centre and half the height of the camera's view, for a match and for a penalty shoot-out.</summary>
    static readonly (Vector2 Middle, float HalfHeight) WholeField = (new(0, 0.68f), 12.1f), AtTheGoal = (new(6.5f, -0.4f), 8.8f);

    public static Template Match(MatchRules rules) => new("Match", match => BuildMatch(match, rules));

    /// <summary>The banner that appears after a goal.</summary>
    public static readonly Template GoalPlane = new("Goal", node =>
    {
        node.AddPicture(Props.GoalBanner, 17).Order = 20;
        var text = node.AddChild("Text").Add(new Label { Text = "进球啦！", FontSize = 2.6f, Weight = Weight.Black, Tint = Theme.White });
        (text.Order, text.Node.LocalPosition2D) = (21, new(0, 0.35f));
        node.Add<GoalPlane>();
    });

    static void BuildMatch(Node match, MatchRules rules)
    {
        var settings = match.World.Settings;
        var camera = match.World.Find<Camera>()!;
        (camera.Node.Position2D, camera.HalfHeight) = rules.IsPenalty ? AtTheGoal : WholeField;
        match.AddChild("Field").Add<zmzqSoccerFieldBgController>();
        var ball = Ball(match);
        BuildWalls(match, ball.Node.Get<CircleCollider>()!);

        var first = Team(match, "玩家1", 0, settings.GetTeam("PlayerFlag"), isHuman: true, rules.IsPenalty);
        var second = Team(match, rules.IsTwoPlayers ? "玩家2" : "电脑", 1, settings.GetTeam("Player2Flag", 1), rules.IsTwoPlayers, rules.IsPenalty);
        if (!rules.IsTwoPlayers) second.Node.Add(new zmzqOpponentAI { rules = rules });
        var aim = match.AddChild("Aim").Add(new AimArrow { Order = 1 });
        match.Add(rules.IsPenalty
            ? new zmzqPenaltyController { rules = rules, teams = [first, second], ball = ball, aim = aim }
            : new zmzqGlobalGameManager { rules = rules, teams = [first, second], ball = ball, aim = aim });
    }

    /// <summary>Creates a team of five discs. In a penalty shoot-out teams have one disc, and attack the goal on the right.</summary>
    static zmzqPlayerAI Team(Node match, string name, int side, int flag, bool isHuman, bool isPenalty)
    {
        var node = match.AddChild(name);
        var start = new Vector2(side == 0 ? -18 : 18, -1);
        var discs = Enumerable.Range(1, isPenalty ? 1 : TeamSize).Select(number => Disc(node, number, Props.Discs[side][flag]).At(start.X, start.Y)).ToArray();
        if (isPenalty) discs[0].Node.Add<zmzqGoalKeeperController>();
        return node.Add(new zmzqPlayerAI
        {
            playerName = name,
            direction = side == 0 || isPenalty ? 1 : -1,
            playerFlag = flag,
            isHuman = isHuman,
            playerTeam = discs,
        });
    }

    static zmzqplayerController Disc(Node team, int number, Art coin)
    {
        const float size = zmzqplayerController.Radius * 2;
        var disc = team.AddChild($"Disc {number}");
        var ring = disc.AddChild("Ring").AddPicture(Art.Icon("plain-circle"), size * 1.34f);
        (ring.Order, ring.Tint) = (1, Theme.Yellow);
        var look = disc.AddChild("Look").AddPicture(coin, size);
        look.Order = 2;
        disc.Add(new CircleCollider { Radius = zmzqplayerController.Radius, Bounce = Bounce, Friction = 0 });
        disc.Add(new Body2D { GravityScale = 0, CanRotate = false, Damping = 0.9f, IsContinuous = true });
        return disc.Add(new zmzqplayerController { look = look, selectionCircle = ring });
    }

    static zmzqBallManager Ball(Node match)
    {
        var ball = match.AddChild("Ball");
        var look = ball.AddChild("Look").AddPicture(Props.Ball, zmzqBallManager.Radius * 2);
        look.Order = 3;
        ball.Add(new CircleCollider { Radius = zmzqBallManager.Radius, Bounce = Bounce, Friction = 0 });
        ball.Add(new Body2D { GravityScale = 0, CanRotate = false, Mass = 0.5f, IsContinuous = true });
        ball.Add(new Trail { Width = 0.9f, Seconds = 0.3f, Order = 0 });
        return ball.Add(new zmzqBallManager { look = look.Node });
    }

    /// <summary>Creates the walls around the field and the goals. Only the ball can enter a goal.</summary>
    static void BuildWalls(Node match, CircleCollider ball)
    {
        var (room, goal) = (Field.Room, Field.LeftGoal);
        foreach (var side in new[] { 1, -1 })
        {
            Wall(match, side, new(-room.Max.X, goal.Max.Y), room.Min with { Y = room.Max.Y }, new(0, room.Max.Y));
            Wall(match, side, new(-room.Max.X, goal.Min.Y), room.Min, new(0, room.Min.Y));
            Wall(match, side, new(goal.Max.X, goal.Max.Y), new(goal.Min.X, goal.Max.Y), goal.Min, new(goal.Max.X, goal.Min.Y));
            Wall(match, side, new(goal.Max.X, goal.Max.Y), new(goal.Max.X, goal.Min.Y)).Ignore(ball);
            foreach (var height in new[] { goal.Min.Y, goal.Max.Y })
            {
                var post = match.AddChild("Post").At(side * goal.Max.X, height);
                post.Tag = GatePost;
                post.AddPicture(Props.Post, 0.7f).Order = 4;
                post.Add(new CircleCollider { Radius = 0.3f, Bounce = Bounce, Friction = 0 });
            }
            var trigger = match.AddChild("Goal").At(side * (goal.Min.X + 0.8f), goal.Center.Y);
            trigger.Tag = side > 0 ? PlayerGoalTrigger : OpponentGoalTrigger;
            trigger.Add(new BoxCollider2D { Size = new(1.6f, goal.Size.Y), IsTrigger = true });
        }
    }

    /// <param name="side">1 to use the points as they are, -1 to mirror them to the right.</param>
    static EdgeCollider Wall(Node match, int side, params Vector2[] points) => match.AddChild("Wall").Add(new EdgeCollider
    {
        Points = [.. points.Select(point => point * new Vector2(side, 1))],
        Bounce = Bounce,
        Friction = 0,
    });
}
