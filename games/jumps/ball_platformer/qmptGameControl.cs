namespace Whale.Jumps.BallPlatformer;

/// <summary>Builds a level from its drawing, and ends it as won or lost, whichever comes first.</summary>
public sealed class qmptGameControl : Component
{
    const float HandOver = 0.4f;

    public Levels levels;
    public Follower cameraFollow;
    public Node startPanel, mainMenu, gameUI, winUI, loseUI;
    public Button playButton, leftButton, rightButton, jumpButton, continueButton, menuButton, restartButton;
    public Label Text_LevelNum;

    int levelNumber;
    bool isOver;

    public qmptPlayer Ball { get; private set; } = null!;

    protected override void OnStart()
    {
        playButton.OnClick(BackToMenu);
        continueButton.OnClick(() => StartLevel(levelNumber % qmptContents.m_Levels.Count + 1));
        restartButton.OnClick(() => StartLevel(levelNumber));
        menuButton.OnClick(BackToMenu);
    }

    void BackToMenu()
    {
        StopRoutines();
        ClearLevel();
        mainMenu.Open(back: () => startPanel.Open());
    }

    void ClearLevel()
    {
        foreach (var thing in Node.Children) thing.Destroy();
    }

    public void StartLevel(int number)
    {
        StopRoutines();
        ClearLevel();
        (levelNumber, isOver) = (number, false);
        Text_LevelNum.SetText($"第 {number} 关");
        gameUI.Open(back: BackToMenu);
        Run(BuildNext(qmptContents.m_Levels[number - 1]));
    }

    /// <summary>The last level's ball would still push the new one in this frame.</summary>
    IEnumerator<Wait> BuildNext(Level level)
    {
        yield return Wait.NextFrame;
        Build(level);
    }

    void HandleWin()
    {
        if (isOver) return;
        isOver = true;
        levels.Win(levelNumber);
        Sound.Play(Sounds.Win);
        Celebrate();
        After(HandOver * 2, () => winUI.Open(back: BackToMenu));
    }

    void HandleLose()
    {
        if (isOver) return;
        isOver = true;
        Sound.Play(Sounds.Lose);
        After(HandOver * 2, () => loseUI.Open(back: BackToMenu));
    }

    // ---- What a level is made of ----

    void Build(Level level)
    {
        var size = new Vector2(level.Width, level.Height);
        Thing("Ground", default).Add(new Ground { Level = level, Size = size, Order = -1 });
        foreach (var (middle, length) in level.Runs(Level.Soil)) Floor(middle, length);
        Thing("FallDetector", new(0, -size.Y / 2 - 2)).With(new BoxCollider { Size = new(size.X * 2, 1), IsTrigger = true }).Tag = "FallDetector";
        foreach (var side in (ReadOnlySpan<int>)[-1, 1]) Floor(new(side * (size.X / 2 + 0.5f), 0), new(1, size.Y * 3), isGround: false);

        var door = Thing("Door", level.PlaceOf(level.Find(Level.Door).Single()) + new Vector2(0, 0.6f));
        door.Sprite(Props.OpenDoor, 1.4f);
        door.With(new BoxCollider { Size = new(0.5f, 2), IsTrigger = true });
        var finish = door.Add(new qmptFinishDoor { Won = HandleWin });
        foreach (var cell in level.Find(Level.DoorButton))
        {
            if (finish.m_IsOpen) finish.ToggleDoor();
            Press(level.PlaceOf(cell), new qmptFloorButton { m_FinishDoor = finish });
        }
        var gates = level.Find(Level.Gate).ToArray();
        if (gates.Length > 0)
        {
            var middle = (level.PlaceOf(gates[0]) + level.PlaceOf(gates[^1])) / 2;
            var gate = Slider(middle, new(0.8f, gates.Length), new(0, gates.Length));
            foreach (var cell in level.Find(Level.GateButton)) Press(level.PlaceOf(cell), new qmptFloorButton { m_PlatformToSlide = gate });
        }
        foreach (var (middle, length) in level.Runs(Level.Slider))
        {
            var free = 0;
            var end = level.Find(Level.Slider).Last();
            while (level[end.X + free + 1, end.Y] == '.') free++;
            Slider(middle, length, new(free, 0)).StartSlideLoop();
        }
        foreach (var cell in level.Find(Level.Pad)) Hazard(level.PlaceOf(cell) - new Vector2(0, 0.28f), Props.Spring, new(0.9f, 0.3f)).Add<qmptJumpPad>();
        foreach (var cell in level.Find(Level.Blade)) Hazard(level.PlaceOf(cell) - new Vector2(0, 0.16f), Props.Thorns, new(0.5f, 0.45f)).Add<qmptBladeRotate>();
        foreach (var cell in level.Find(Level.Swing))
        {
            var saw = Hazard(level.PlaceOf(cell), Props.Saw, new(0.9f));
            saw.Add<qmptBladeRotate>();
            saw.Add<qmptSwingLinear>();
            saw.TurnBy(-360, 1.2f).Ease(Ease.Linear).Repeat();
        }
        foreach (var cell in level.Find(Level.Climb))
            Thing("Creeper", level.PlaceOf(cell)).With(new BoxCollider { Size = new(0.7f, 1.02f), IsTrigger = true }).Sprite(Props.Creeper, 1).Node.Tag = "daoju";
        foreach (var (sign, look, type) in (ReadOnlySpan<(char, string, PowerUpType)>)[(Level.Shrink, "mushroom", PowerUpType.Shrink), (Level.Jump, "feather", PowerUpType.Jump)])
            foreach (var cell in level.Find(sign)) Hazard(level.PlaceOf(cell), Art.Icon(look), new(0.8f)).Add(new qmptPowerUp { powerUpType = type });

        MakeBall(level.PlaceOf(level.Find(Level.Start).Single()) + new Vector2(0, 0.2f));
        (cameraFollow.Room, cameraFollow.Target) = (Rect.Around(default, size), Ball.Node);
    }

    void MakeBall(Vector2 place)
    {
        var ball = Thing("Ball", place);
        ball.AddChild("Look").Sprite(Props.Ball, qmptPlayer.Radius * 2).Order = 2;
        ball.With(new CircleCollider { Radius = qmptPlayer.Radius, Friction = 0.2f }).With(new Body2D { GravityScale = 2 });
        Ball = ball.Add(new qmptPlayer { leftButton = leftButton, rightButton = rightButton, jumpButton = jumpButton, Smashed = HandleLose });
    }

    Node Thing(string name, Vector2 place) => Node.AddChild(name).At(place.X, place.Y);

    void Floor(Vector2 middle, Vector2 size, bool isGround = true)
    {
        var floor = Thing("Floor", middle).With(new BoxCollider { Size = size, Friction = 0.2f });
        if (isGround) floor.Tag = "Ground";
    }

    Node Hazard(Vector2 place, Art look, Vector2 touch)
    {
        var thing = Thing("Thing", place);
        thing.Sprite(look, 1);
        return thing.With(new BoxCollider { Size = touch, IsTrigger = true });
    }

    void Press(Vector2 place, qmptFloorButton button)
    {
        var thing = Thing("Button", place - new Vector2(0, 0.32f)).With(new BoxCollider { Size = new(0.8f, 0.4f), IsTrigger = true });
        thing.AddChild("Look").Sprite(Props.Button, 1).Order = -2;
        thing.Add(button);
    }

    qmptPlatformSlider Slider(Vector2 place, Vector2 size, Vector2 way)
    {
        var platform = Thing("Slider", place).With(new BoxCollider { Size = size, Friction = 0.8f }).With(new Body2D { Moves = Moves.ByHand });
        platform.Tag = "Ground";
        platform.Add(new Plank { Size = size });
        return platform.Add(new qmptPlatformSlider { m_Way = way });
    }

    sealed class Plank : Drawable
    {
        protected override void Draw(Painter painter)
        {
            painter.Plate(Area, 0.2f, Theme.Edge(Theme.Amber));
            painter.Plate(Area.Grown(-0.1f), 0.14f, Theme.Amber);
        }
    }
}
