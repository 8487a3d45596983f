namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Creates the objects of a match. Each match gets new ones.</summary>
static class MatchObjects
{
    /// <summary>Tag of the goalposts.</summary>
    public const string GatePost = "gatePost";

    /// <summary>Tag of the left goal. If the ball touches it, the second team has scored.</summary>
    public const string PlayerGoalTrigger = "playerGoalTrigger";

    /// <summary>Tag of the right goal. If the ball touches it, the first team has scored.</summary>
    public const string OpponentGoalTrigger = "opponentGoalTrigger";

    const float Bounce = 0.7f;
    const int TeamSize = 5;

    /// <summary>The banner that appears after a goal.</summary>
    public static readonly Template GoalBanner = new("Goal", node =>
    {
        node.AddPicture(Props.GoalBanner, 17).Order = 20;
        var text = new Label { Text = "进球啦！", FontSize = 2.6f, Weight = Weight.Black, Tint = Theme.White, Order = 21 };
        node.AddChild("Text").At(0, 0.35f).Add(text);
        node.Add<GoalBanner>();
    });

    public static Template Match(MatchRules rules) => new("Match", match => BuildMatch(match, rules));

    static void BuildMatch(Node match, MatchRules rules)
    {
        var camera = match.World.Find<Camera>()!;
        // In a penalty shoot-out, the camera shows only the part of the field near the right goal.
        camera.Node.Position2D = rules.IsPenalty ? new(6.5f, -0.4f) : new(0, 0.68f);
        camera.HalfHeight = rules.IsPenalty ? 8.8f : 12.1f;

        match.AddChild("Field").Add<zmzqSoccerFieldBgController>();
        var ball = AddBall(match);
        AddWalls(match, ball.Node.Get<CircleCollider>()!);

        var settings = match.World.Settings;
        var secondName = rules.IsTwoPlayers ? "玩家2" : "电脑";
        var firstFlag = settings.GetTeam("PlayerFlag");
        var secondFlag = settings.GetTeam("Player2Flag", fallback: 1);
        var first = AddTeam(match, "玩家1", side: 0, firstFlag, isHuman: true, rules.IsPenalty);
        var second = AddTeam(match, secondName, side: 1, secondFlag, isHuman: rules.IsTwoPlayers, rules.IsPenalty);
        if (!rules.IsTwoPlayers) second.Node.Add(new zmzqOpponentAI { rules = rules });

        var aim = match.AddChild("Aim").Add(new AimArrow { Order = 1 });
        match.Add(rules.IsPenalty
            ? new zmzqPenaltyController { rules = rules, teams = [first, second], ball = ball, aim = aim }
            : new zmzqGlobalGameManager { rules = rules, teams = [first, second], ball = ball, aim = aim });
    }

    static zmzqBallManager AddBall(Node match)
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
    static void AddWalls(Node match, CircleCollider ball)
    {
        var room = Field.Room;
        var goal = Field.LeftGoal;
        // The ball scores when half of it is in the goal, because a ball that lies there looks like a goal.
        var triggerWidth = goal.Size.X - zmzqBallManager.Radius;
        var upperPost = goal.Max;
        var lowerPost = new Vector2(goal.Max.X, goal.Min.Y);
        var upperCornerOfField = new Vector2(room.Min.X, room.Max.Y);
        var lowerCornerOfField = room.Min;
        var upperCornerOfGoal = new Vector2(goal.Min.X, goal.Max.Y);
        var lowerCornerOfGoal = goal.Min;
        // All positions are those in the left half. A scale of -1 mirrors them to the right half.
        foreach (var scaleX in new[] { 1, -1 })
        {
            // The walls from the goal to the middle of the field.
            AddWall(match, scaleX, upperPost, upperCornerOfField, new(0, room.Max.Y));
            AddWall(match, scaleX, lowerPost, lowerCornerOfField, new(0, room.Min.Y));

            // The net, and a wall across the opening of the goal that stops only the discs.
            AddWall(match, scaleX, upperPost, upperCornerOfGoal, lowerCornerOfGoal, lowerPost);
            AddWall(match, scaleX, upperPost, lowerPost).Ignore(ball);

            AddPost(match, new(scaleX * lowerPost.X, lowerPost.Y));
            AddPost(match, new(scaleX * upperPost.X, upperPost.Y));

            var trigger = match.AddChild("Goal").At(scaleX * (goal.Min.X + triggerWidth / 2), goal.Center.Y);
            var isLeftGoal = scaleX == 1;
            trigger.Tag = isLeftGoal ? PlayerGoalTrigger : OpponentGoalTrigger;
            trigger.Add(new BoxCollider2D { Size = new(triggerWidth, goal.Size.Y), IsTrigger = true });
        }
    }

    /// <param name="scaleX">1 to use the points as they are, -1 to mirror them to the right.</param>
    static EdgeCollider AddWall(Node match, int scaleX, params Vector2[] points) => match.AddChild("Wall").Add(new EdgeCollider
    {
        Points = [.. points.Select(point => point * new Vector2(scaleX, 1))],
        Bounce = Bounce,
        Friction = 0,
    });

    static void AddPost(Node match, Vector2 position)
    {
        var post = match.AddChild("Post").At(position.X, position.Y);
        post.Tag = GatePost;
        post.AddPicture(Props.Post, 0.7f).Order = 4;
        post.Add(new CircleCollider { Radius = 0.3f, Bounce = Bounce, Friction = 0 });
    }

    /// <summary>Creates a team of five discs. In a penalty shoot-out teams have one disc, and attack the goal on the right.</summary>
    /// <param name="side">0 for the team that starts on the left, and 1 for the other one.</param>
    static zmzqPlayerAI AddTeam(Node match, string name, int side, int flag, bool isHuman, bool isPenalty)
    {
        var team = match.AddChild(name);
        var art = Props.Discs[side][flag];
        // The discs start in the goal, and then move to their positions.
        var goalX = side == 0 ? -18 : 18;
        var numbers = Enumerable.Range(1, isPenalty ? 1 : TeamSize);
        var discs = numbers.Select(number => AddDisc(team, number, art).At(goalX, -1)).ToArray();
        // Both teams need this component, because each disc is the goalkeeper while the other team kicks.
        if (isPenalty) discs[0].Node.Add<zmzqGoalKeeperController>();
        return team.Add(new zmzqPlayerAI
        {
            playerName = name,
            direction = side == 0 || isPenalty ? 1 : -1,
            playerFlag = flag,
            isHuman = isHuman,
            playerTeam = discs,
        });
    }

    static zmzqplayerController AddDisc(Node team, int number, Art art)
    {
        const float size = zmzqplayerController.Radius * 2;
        var disc = team.AddChild($"Disc {number}");
        // The look must be created before the ring. A touch hits the object whose first picture has the highest order, so a disc is hit even
        // where the ring of another disc covers it.
        var look = disc.AddChild("Look").AddPicture(art, size);
        look.Order = 2;
        var ring = disc.AddChild("Ring").AddPicture(Art.Icon("plain-circle"), size * 1.34f);
        ring.Order = 1;
        ring.Tint = Theme.Yellow;
        // A child can also grab the disc at its ring. Where another disc covers the ring, that one is grabbed.
        ring.Node.Add(new CircleCollider { IsTrigger = true });
        disc.Add(new CircleCollider { Radius = zmzqplayerController.Radius, Bounce = Bounce, Friction = 0 });
        disc.Add(new Body2D { GravityScale = 0, CanRotate = false, Damping = 0.9f, IsContinuous = true });
        return disc.Add(new zmzqplayerController { look = look, selectionCircle = ring });
    }
}
