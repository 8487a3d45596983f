namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Runs the levels. A marker hops around the caterpillar's head, and a tap adds the next cube where the marker is.</summary>
public sealed class GameController : Game
{
    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    /// <summary>Seconds between two hops of the marker.</summary>
    public const float cubeChangePlaceSpeed = 1.5f;

    /// <summary>
    /// A tap within this many seconds after the marker has moved still counts for the marker's previous cell, because children react
    /// slowly.
    /// </summary>
    const float Grace = 0.25f;

    /// <summary>After the child has added a cube that leads towards the star, taps are ignored for this many seconds.</summary>
    const float Settling = 0.6f;

    /// <summary>
    /// After the child has added a cube that leads away from the star, taps are ignored for this many seconds. This pause is longer than
    /// <see cref="Settling"/>, so that tapping without looking doesn't help.
    /// </summary>
    const float SettlingAside = 1;

    const float WinSeconds = 1.6f, LoseSeconds = 3;

    /// <summary>The child can see the mistake for this many seconds before the caterpillar bursts.</summary>
    const float BurstDelay = 1.1f;

    /// <summary>
    /// Plants and animals beside the map. <c>Beside</c> is the distance from the map in cells, negative on the left. <c>Fraction</c> is the
    /// vertical position, from 0 at the bottom of the map to 1 at the top.
    /// </summary>
    static readonly (string Emoji, float Beside, float Fraction)[] Garden =
    [
        ("sunflower", -1.2f, 0.2f), ("tulip", -1.2f, 0.75f), ("mushroom", -2.3f, 0.4f), ("hibiscus", -3.4f, 0.85f),
        ("snail", 1.2f, 0.15f), ("tulip", 1.2f, 0.7f), ("blossom", 2.3f, 0.4f), ("lady-beetle", 3.4f, 0.8f),
    ];

    /// <summary>Offset of a cube that has touched a thorn, so that the cube and the thorn both stay visible.</summary>
    static readonly Vector3 BehindThorn = new(0, 0, 0.4f);

    const float PlantSize = 0.75f;

    static readonly Template Cube = new("Cube", node => node.Add(new Model { Mesh = Props.Cube, Material = Props.Polished }));

    public Node cubeSpawner, cubeToPlace;
    public Label levelText;
    public Levels levels;
    public CameraFollow view;
    public MainCubeManager head;

    readonly List<Cell> allCubePositions = [];
    CubeMap map = null!;
    Dictionary<Cell, int> stepsToStar = [];
    Cell markerBefore;
    double hopTime, settledTime;

    public Cell Marker { get; private set; }
    public Cell Head => allCubePositions[^1];

    public bool IsPositionEmpty(Cell cell) => !map.IsWall(cell) && !allCubePositions.Contains(cell);

    protected override void ResetRound()
    {
        cubeToPlace.Hide();
        head.Node.Hide();
        allCubePositions.Clear();
        foreach (var node in cubeSpawner.Children) node.Destroy();
    }

    protected override void Begin()
    {
        map = CubeMap.Of(levels.Current);
        stepsToStar = map.DistancesFrom(map.Star);
        levelText.Text = $"Level {levels.Current}";
        view.Look(map);
        foreach (var cell in map.Cells)
        {
            Put(cell, Props.Bed, Props.Grass);
            if (map.IsWall(cell)) Put(cell, Props.Crate, Props.Wood);
            if (map.IsThorn(cell)) Put(cell, Props.Thorn, Theme.Red).TurnBy(360, 9).Ease(Ease.Linear).Repeat();
        }
        foreach (var (emoji, beside, fraction) in Garden)
        {
            if ((map.Width - 1) / 2f + MathF.Abs(beside) + PlantSize / 2 > view.Reach) continue;
            var plant = cubeSpawner.AddChild(emoji);
            plant.LocalPosition = new(beside + (beside < 0 ? 0 : map.Width - 1), fraction * (map.Height - 1), 0.5f);
            plant.AddPicture(Art.Emoji(emoji), PlantSize);
        }
        var star = cubeSpawner.AddChild("Star");
        star.LocalPosition = new(map.Star.X, map.Star.Y, -0.1f);
        star.AddPicture(Art.Emoji("glowing-star"), 1);
        star.ScaleTo(1.2f, 0.5f).PingPong().Repeat();
        foreach (var cell in map.Chain) Grow(cell);
        head.Node.Show();
        head.JumpTo(Head);
        cubeToPlace.Show();
        SpawnPosition();
    }

    Node Put(Cell cell, Mesh mesh, Color color)
    {
        var node = cubeSpawner.AddChild("Thing").At(cell.X, cell.Y);
        node.Add(new Model { Mesh = mesh, Tint = color, Material = Props.Polished });
        return node;
    }

    Node Grow(Cell cell)
    {
        var cube = Cube.Instantiate(cubeSpawner, new Vector3(cell.X, cell.Y, 0));
        cube.Get<Model>()!.Tint = Props.ColorOf(allCubePositions.Count);
        allCubePositions.Add(cell);
        return cube;
    }

    /// <summary>
    /// Moves the marker for the next cube to another cell beside the caterpillar's head. If none of these cells is safe, the caterpillar is
    /// stuck.
    /// </summary>
    void SpawnPosition()
    {
        Cancel(SpawnPosition);
        var free = Sides.Select(side => Head + side).Where(IsPositionEmpty).ToList();
        if (free.TrueForAll(map.IsThorn))
        {
            GameOver(head.Node);
            return;
        }
        (markerBefore, hopTime) = (Marker, Time.Now);
        if (free.Count > 1) free.Remove(Marker);
        Marker = Random.Pick(free);
        cubeToPlace.LocalPosition = new(Marker.X, Marker.Y, 0);
        cubeToPlace.Get<Model>()!.Tint = Props.ColorOf(allCubePositions.Count);
        cubeToPlace.PunchScale(1.25f);
        After(cubeChangePlaceSpeed, SpawnPosition);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying || Time.Now <= settledTime) return;
        ShowGuideHand(cubeToPlace, isTimeToPress: LeadsToStar(Marker));
        if (World.Pointer.WasActionPressed) SpawnCube();
    }

    void SpawnCube()
    {
        var isLate = Time.Now - hopTime < Grace && markerBefore.IsBeside(Head) && IsPositionEmpty(markerBefore);
        var cell = isLate ? markerBefore : Marker;
        var isNearer = LeadsToStar(cell);
        var settling = isNearer ? Settling : SettlingAside;
        settledTime = Time.Now + settling;
        var cube = Grow(cell);
        cube.UniformScale = 0.3f;
        cube.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
        if (map.IsThorn(cell))
        {
            cube.LocalPosition += BehindThorn;
            GameOver(cube);
        }
        else if (cell == map.Star) GameWin();
        else
        {
            Sound.Play(Sounds.Bounce(allCubePositions.Count - 2));
            head.ResetPosition(cell);
            Marker = cell;
            SpawnPosition();
            if (IsPlaying && isNearer) head.Praise(Sides.Count(side => allCubePositions.Contains(cell + side)));
            cubeToPlace.UniformScale = 0.2f;
            cubeToPlace.ScaleTo(1, settling);
        }
    }

    /// <summary>Returns whether a cell beside the caterpillar's head lies on a shortest path to the star.</summary>
    bool LeadsToStar(Cell cell) => StepsToStar(cell) == Sides.Min(side => StepsToStar(Head + side));

    int StepsToStar(Cell cell) => stepsToStar.GetValueOrDefault(cell, int.MaxValue);

    void GameWin()
    {
        if (!IsPlaying) return;
        End(levels.PlayNextOrFirst, WinSeconds);
        levels.SaveWin();
        cubeToPlace.Hide();
        head.ResetPosition(Head);
        Sound.Play(Sounds.Win);
        Celebrate();
        foreach (var cube in cubeSpawner.Children.Where(child => child.Name == Cube.Name)) cube.PunchScale(1.2f).Repeat(3);
    }

    /// <summary>Bursts the caterpillar, and then starts the same level again.</summary>
    /// <param name="cause">The cube that has touched a thorn, or the head if the caterpillar is stuck.</param>
    void GameOver(Node cause)
    {
        if (!IsPlaying) return;
        End(Play, LoseSeconds);
        cubeToPlace.Hide();
        cause.MarkWrong();
        After(BurstDelay, Burst);
    }

    void Burst()
    {
        head.Node.Hide();
        Sound.Play(Sounds.Crash);
        foreach (var cube in cubeSpawner.Children.Where(child => child.Name == Cube.Name))
        {
            var offset = cube.LocalPosition - new Vector3(Head.X, Head.Y - 0.5f, 0.1f);
            cube.Add(new Body3D { Velocity = Vector3.Normalize(offset) * 7 + new Vector3(0, 3, 0), AngularVelocity = Random.InSphere() * 6 });
        }
    }
}
