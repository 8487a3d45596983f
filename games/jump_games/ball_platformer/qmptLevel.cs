namespace Whale.Jumps.BallPlatformer;

/// <summary>Builds the objects of a level from its map. All objects of the level are children of this node.</summary>
public sealed class qmptLevel : Component
{
    static readonly (char Symbol, Art Look, PowerUpType Type)[] PowerUps =
    [
        (LevelMap.Speed, Art.Emoji("high-voltage"), PowerUpType.Speed),
        (LevelMap.Jump, Art.Emoji("feather"), PowerUpType.Jump),
        (LevelMap.Shrink, Art.Emoji("mushroom"), PowerUpType.Shrink),
        (LevelMap.Grow, Art.Emoji("balloon"), PowerUpType.Grow),
    ];

    public required LevelMap Map { get; init; }
    public required qmptGameControl Game { get; init; }

    public qmptPlayer Ball { get; private set; } = null!;

    /// <summary>The first ledge that the ball has to jump onto, or null if there is none. The guide hand points there.</summary>
    public Node? FirstLedge { get; private set; }

    protected override void OnCreate()
    {
        BuildGround();
        BuildWater();
        BuildDoor();
        BuildGate();
        BuildLifts();
        BuildDangers();
        BuildHelpers();
        BuildBall();
    }

    void BuildGround()
    {
        var size = new Vector2(Map.Width, Map.Height);
        AddNode("Ground", default).Add(new Ground { Map = Map, Size = size, Order = -1 });
        foreach (var (center, runSize) in Map.HorizontalRuns(LevelMap.Soil)) AddWall(center, runSize).Tag = "Ground";

        // Invisible walls at both ends of the level.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var wallX = side * (size.X / 2 + 0.5f);
            AddWall(new(wallX, 0), new(1, size.Y * 3));
        }

        // The ball starts on the ground. So soil at the height of the ball is a ledge.
        var start = Map.Find(LevelMap.Start).Single();
        var ledges = Map.Find(LevelMap.Soil).Where(cell => cell.Y == start.Y).ToArray();
        if (ledges.Length > 0) FirstLedge = AddNode("First ledge", Map.PositionOf(ledges[0]) + new Vector2(0.2f, 1.1f));
    }

    void BuildWater()
    {
        foreach (var (center, width) in Map.Gaps())
        {
            var surface = center - new Vector2(0, 0.35f);
            Flood(surface, width, bottomY: -Map.Height / 2f - 2);
        }
    }

    /// <summary>Fills a gap with water. A ball that falls in is lost only when it reaches the bottom.</summary>
    void Flood(Vector2 surface, int width, float bottomY)
    {
        var water = AddNode("Water", surface);
        water.Add(new BoxCollider2D { Size = new(width, 0.1f), IsTrigger = true });
        water.Tag = "Water";
        // The gap is filled with pieces of water that are one unit wide. Their positions are relative to the middle of the gap.
        var firstX = (1 - width) / 2f;
        for (var piece = 0; piece < width; piece++)
        {
            var x = firstX + piece;
            water.AddChild("Water behind the ball").At(x, -Props.WaterDepth / 2).AddPicture(Props.Water, 1.02f).Order = -2;
            water.AddChild("Water in front of the ball").At(x, -Props.VeilDepth / 2).AddPicture(Props.Veil, 1).Order = 3;
        }
        var fallDetector = water.AddChild("FallDetector").At(0, bottomY - surface.Y);
        fallDetector.Add(new BoxCollider2D { Size = new(width, 1), IsTrigger = true });
        fallDetector.Tag = "FallDetector";
    }

    /// <summary>
    /// Builds the door, and a signpost where the ball starts. If the level has a button that opens the door, the door is closed at first.
    /// </summary>
    void BuildDoor()
    {
        var signpost = AddNode("Signpost", PositionOf(LevelMap.Start) + new Vector2(-1.5f, 0.4f));
        signpost.AddPicture(Props.Signpost, 1.8f);

        var door = AddNode("Door", PositionOf(LevelMap.Door) + new Vector2(0, 0.6f));
        door.AddPicture(Props.OpenDoor, 1.4f);
        door.Add(new BoxCollider2D { Size = new(0.5f, 2), IsTrigger = true });
        var finish = door.Add(new qmptFinishDoor { Won = Game.HandleWin });

        var buttonPositions = PositionsOf(LevelMap.DoorButton).ToArray();
        var isClosedAtFirst = buttonPositions.Length > 0;
        if (isClosedAtFirst) finish.ToggleDoor();
        foreach (var position in buttonPositions)
        {
            AddButton(position, new qmptFloorButton { Game = Game, m_FinishDoor = finish });
        }
    }

    /// <summary>Builds the gate, which rises while the ball lies on the gate's button.</summary>
    void BuildGate()
    {
        var positions = PositionsOf(LevelMap.Gate).ToArray();
        if (positions.Length == 0) return;
        var center = (positions[0] + positions[^1]) / 2;
        var height = positions.Length;
        var gate = AddSlider(center, new(0.8f, height), offset: new(0, height));
        foreach (var position in PositionsOf(LevelMap.GateButton))
        {
            AddButton(position, new qmptFloorButton { Game = Game, m_PlatformToSlide = gate });
        }
    }

    /// <summary>Builds the lifts: platforms that slide to the right until something is in the way, and then back.</summary>
    void BuildLifts()
    {
        foreach (var (center, size) in Map.HorizontalRuns(LevelMap.Lift))
        {
            var distance = Map.FreeBeside(center, size);
            AddSlider(center, size, offset: new(distance, 0)).StartSlideLoop();
        }
    }

    void BuildDangers()
    {
        foreach (var cell in Map.Find(LevelMap.Spikes)) AddSpikes(cell);
        foreach (var position in PositionsOf(LevelMap.Saw))
        {
            // The corners of a rotating box would reach far beyond the round saw.
            var saw = AddNode("Saw", position).With(new CircleCollider { Radius = 0.45f, IsTrigger = true });
            saw.AddPicture(Props.Saw, 1);
            saw.Add<qmptBladeRotate>(); // bursts the ball
            saw.Add(new qmptSwingLinear { Game = Game });
            saw.TurnBy(-360, 1.2f).Ease(Ease.Linear).Repeat();
        }
        foreach (var position in PositionsOf(LevelMap.Bomb)) AddBomb(position);
    }

    void AddSpikes(Cell cell)
    {
        // Spikes on the ground point up, and spikes on a ceiling point down.
        var up = Map[cell.X, cell.Y - 1] == LevelMap.Soil ? 1 : -1;
        var position = Map.PositionOf(cell) - new Vector2(0, 0.16f * up);
        var spikes = AddTrigger(position, Props.Spikes, new(0.5f, 0.45f));
        spikes.LocalScale = new(1, up, 1);
        spikes.Add<qmptBladeRotate>(); // bursts the ball
    }

    /// <summary>Adds a post with a bomb on it.</summary>
    void AddBomb(Vector2 position)
    {
        AddWall(position, new(0.5f, 1)).AddPicture(Props.Post, 0.6f).Order = -1;
        const float bombRadius = qmptSphere.Radius;
        var bomb = AddNode("Bomb", position + new Vector2(0, 0.5f + bombRadius));
        bomb.AddPicture(Art.Emoji("bomb"), bombRadius * 2.4f);
        bomb.Add(new CircleCollider { Radius = bombRadius, Friction = 1 });
        bomb.Add(new Body2D { CanRotate = false });
        bomb.Add(new qmptSphere { Exploded = BlowUpBall });
    }

    /// <summary>Loses the level. The ball bursts as well, so that the child sees at once that the explosion matters.</summary>
    void BlowUpBall(Entity bomb)
    {
        Game.HandleLose(bomb); // before the ball bursts, because the result page shows a screenshot of the first victim
        Ball.Smash();
    }

    void BuildHelpers()
    {
        foreach (var position in PositionsOf(LevelMap.Spring))
        {
            var spring = AddTrigger(position - new Vector2(0, 0.28f), Props.Spring, new(0.9f, 0.3f));
            spring.Add(new qmptJumpPad { Game = Game });
        }
        foreach (var position in PositionsOf(LevelMap.Vine))
        {
            var vine = AddTrigger(position, Props.Vine, new(0.7f, 1.02f));
            vine.Tag = qmptPlayer.VineTag;
        }
        foreach (var (symbol, look, type) in PowerUps)
        {
            foreach (var position in PositionsOf(symbol))
            {
                var powerUp = AddTrigger(position, look, new(0.8f));
                powerUp.Add(new qmptPowerUp { Game = Game, powerUpType = type });
            }
        }
    }

    void BuildBall()
    {
        var ball = AddNode("Ball", PositionOf(LevelMap.Start) + new Vector2(0, 0.2f));
        ball.AddChild("Look").AddPicture(Props.Ball, qmptPlayer.Radius * 2).Order = 2;
        ball.Add(new CircleCollider { Radius = qmptPlayer.Radius, Friction = 0 });
        ball.Add(new Body2D { GravityScale = qmptPlayer.GravityScale, CanRotate = false });
        Ball = ball.Add(new qmptPlayer
        {
            Game = Game,
            m_Joystick = Game.joystick,
            jumpButton = Game.jumpButton,
            Smashed = Game.HandleLose,
        });
    }

    // ---- Parts of the level ----

    Vector2 PositionOf(char symbol) => PositionsOf(symbol).Single();
    IEnumerable<Vector2> PositionsOf(char symbol) => Map.Find(symbol).Select(Map.PositionOf);

    Node AddNode(string name, Vector2 position) => Node.AddChild(name).At(position.X, position.Y);
    Node AddWall(Vector2 center, Vector2 size) => AddNode("Wall", center).With(new BoxCollider2D { Size = size });

    /// <summary>Adds a picture that is one unit wide, with a trigger collider.</summary>
    Node AddTrigger(Vector2 position, Art look, Vector2 colliderSize)
    {
        var node = AddNode("Trigger", position);
        node.AddPicture(look, 1);
        return node.With(new BoxCollider2D { Size = colliderSize, IsTrigger = true });
    }

    void AddButton(Vector2 position, qmptFloorButton button)
    {
        var node = AddNode("Button", position - new Vector2(0, 0.32f));
        node.Add(new BoxCollider2D { Size = new(0.8f, 0.4f), IsTrigger = true });
        node.AddChild("Look").AddPicture(Props.Button, 1).Order = -2;
        node.Add(button);
    }

    /// <param name="offset">Offset from the platform's first position to the other end of its path.</param>
    qmptPlatformSlider AddSlider(Vector2 position, Vector2 size, Vector2 offset)
    {
        var platform = AddNode("Slider", position);
        platform.Add(new BoxCollider2D { Size = size });
        platform.Add(new Body2D { Type = BodyType.Kinematic });
        platform.Tag = "Ground";
        platform.Add(new Plank { Size = size });
        return platform.Add(new qmptPlatformSlider { Game = Game, m_Offset = offset });
    }
}
