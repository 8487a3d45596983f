namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Runs the levels. A marker hops around the caterpillar's head, and a tap adds the next cube where the marker is.</summary>
public sealed class GameController : Game
{
    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    /// <summary>
    /// A tap within this many seconds after the marker has moved may be meant for its previous cell. Even the youngest children react
    /// within this time.
    /// </summary>
    const float LateTapSeconds = 1.3f;

    /// <summary>Seconds from a win until the list of levels opens.</summary>
    const float WinSeconds = 1;

    const float LoseSeconds = 3;

    /// <summary>The child can see the mistake for this many seconds before the caterpillar bursts.</summary>
    const float BurstDelay = 1.1f;

    /// <summary>Offset of a cube that has touched a thorn, so that the cube and the thorn both stay visible.</summary>
    static readonly Vector3 BehindThorn = new(0, 0, 0.4f);

    static readonly Template Cube = new("Cube", node => node.Add(new Model { Mesh = Props.Cube, Material = Props.Polished }));

    /// <summary>Seconds between two hops of the marker.</summary>
    public float cubeChangePlaceSpeed = 1.5f;

    /// <summary>
    /// Whether the marker disappears after a tap and returns only with its next regular hop. Otherwise, a tap makes it hop at once.
    /// </summary>
    public bool fullArrowControl;

    /// <summary>Speed at which the cubes fly apart when the caterpillar bursts, in units per second.</summary>
    public float explosionForce = 7;

    /// <summary>
    /// Distance from the head at which the burst no longer pushes a cube. Nearer cubes get a part of the <see cref="explosionForce"/>. By
    /// default, the burst pushes all cubes equally.
    /// </summary>
    public float explosionRadius = float.PositiveInfinity;

    /// <summary>Parent of the caterpillar's cubes.</summary>
    public Node cubeSpawner;

    /// <summary>The marker, which shows where the next cube would be added.</summary>
    public Node cubeToPlace;

    public Garden garden;
    public Label levelText;
    public Levels levels;
    public CameraFollow view;
    public MainCubeManager face;

    /// <summary>Cells of the caterpillar, from its tail to its head.</summary>
    readonly List<Cell> allCubePositions = [];

    CubeMap map = null!;

    /// <summary>Number of steps to the star from each cell from which the caterpillar can still reach it.</summary>
    Dictionary<Cell, int> stepsToStar = [];

    Cell previousMarkerCell;
    double markerMoveTime;

    /// <summary>Invisible object in the cell at which the guide hand points.</summary>
    Node guidedPlace = null!;

    /// <summary>Cell of the marker.</summary>
    public Cell Marker { get; private set; }
    public Cell Head => allCubePositions[^1];

    /// <summary>Number of the caterpillar's cubes that its head touches.</summary>
    int TouchedCubes => Sides.Count(side => allCubePositions.Contains(Head + side));

    public bool IsPositionEmpty(Cell cell) => !map.IsWall(cell) && !allCubePositions.Contains(cell);

    protected override void OnCreate() => guidedPlace = Node.AddChild("Guided place");

    protected override void ResetRound()
    {
        cubeToPlace.Hide();
        face.Node.Hide();
        allCubePositions.Clear();
        foreach (var cube in cubeSpawner.Children) cube.Destroy();
        garden.Clear();
    }

    protected override void Begin()
    {
        map = levels.Load(CubeMap.Load);
        levelText.Text = $"Level {levels.Current}";
        view.ShowWhole(map);
        garden.Build(map, view.SafeDistance);
        foreach (var cell in map.Chain) Grow(cell);
        face.Node.Show();
        face.JumpTo(Head);
        SpawnPosition();
        GrowMarker();
    }

    /// <summary>Adds a cube to the caterpillar. This cube becomes its head.</summary>
    Node Grow(Cell cell)
    {
        var cube = Cube.Instantiate(cubeSpawner, new Vector3(cell.X, cell.Y, 0));
        cube.Get<Model>()!.Tint = Props.ColorOf(allCubePositions.Count);
        allCubePositions.Add(cell);
        view.target = new(cell.X, cell.Y, TouchedCubes); // A curled-up caterpillar is seen from nearer.
        return cube;
    }

    /// <summary>
    /// Moves the marker for the next cube to another cell beside the caterpillar's head. If none of these cells leads to the star any more,
    /// the caterpillar is stuck, and the level ends.
    /// </summary>
    void SpawnPosition()
    {
        // After a tap, the marker's next regular move is still scheduled.
        Cancel(SpawnPosition);
        stepsToStar = map.DistancesFrom(map.Star, allCubePositions);
        var neighbours = Sides.Select(side => Head + side).ToList();
        var canReachStar = neighbours.Exists(stepsToStar.ContainsKey);
        if (!canReachStar)
        {
            GameOver(face.Node);
            return;
        }

        previousMarkerCell = Marker;
        markerMoveTime = Time.Now;
        var freeCells = neighbours.FindAll(IsPositionEmpty);
        if (freeCells.Count > 1) freeCells.Remove(Marker);
        Marker = Random.Pick(freeCells);
        cubeToPlace.LocalPosition = new(Marker.X, Marker.Y, 0);
        cubeToPlace.Get<Model>()!.Tint = Props.ColorOf(allCubePositions.Count);
        cubeToPlace.Show();
        cubeToPlace.PunchScale(1.25f);
        After(cubeChangePlaceSpeed, SpawnPosition);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying || !cubeToPlace.IsActive || IsTapLate) return;
        // The guide hand waits at a cell that leads to the star, and presses when the marker is there.
        var guidedCell = Sides.Select(side => Head + side).First(LeadsToStar);
        guidedPlace.LocalPosition = new(guidedCell.X, guidedCell.Y, 0);
        ShowGuideHand(guidedPlace, Marker == guidedCell ? HandGesture.Hold : HandGesture.Wait);
        if (World.Pointer.WasTapOrSpacePressed) SpawnCube();
    }

    /// <summary>Adds a cube where the child has tapped, and then wins, loses or moves the marker on.</summary>
    void SpawnCube()
    {
        var cell = TappedCell();
        var leadsToStar = LeadsToStar(cell);

        var cube = Grow(cell);
        cube.UniformScale = 0.3f;
        cube.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
        if (map.IsThorn(cell))
        {
            cube.LocalPosition += BehindThorn;
            GameOver(cube);
            return;
        }
        Burst.ShowAt(Node, cube.Position, BurstLook.Sparkle);
        if (cell == map.Star)
        {
            GameWin();
            return;
        }

        var addedCubes = allCubePositions.Count - CubeMap.ChainLength;
        Sound.Play(Sounds.Bounce(addedCubes)); // The sound gets higher with each cube.
        face.ResetPosition(cell);
        if (fullArrowControl) cubeToPlace.Hide();
        else SpawnPosition();
        // The new cube may have blocked the last path to the star, which ends the level.
        if (IsPlaying && leadsToStar) face.PraiseIfCurledUp(TouchedCubes);
        GrowMarker();
    }

    /// <summary>Lets the marker grow, and ignores taps meanwhile, so that a double tap adds only one cube.</summary>
    void GrowMarker()
    {
        ExpectLateTaps(UsualReaction);
        cubeToPlace.UniformScale = 0.2f;
        cubeToPlace.ScaleTo(1, UsualReaction);
    }

    /// <summary>Returns the marker's cell, or its previous one if that is nearer to the star and the child may have meant it.</summary>
    Cell TappedCell()
    {
        var hasJustMoved = Time.Now - markerMoveTime < LateTapSeconds;
        var couldHoldCube = previousMarkerCell.IsBeside(Head);
        var isNearerToStar = StepsToStar(previousMarkerCell) < StepsToStar(Marker);
        return hasJustMoved && couldHoldCube && isNearerToStar ? previousMarkerCell : Marker;
    }

    /// <summary>Returns whether none of the other cells beside the caterpillar's head is nearer to the star.</summary>
    bool LeadsToStar(Cell cell)
    {
        var fewestSteps = Sides.Min(side => StepsToStar(Head + side));
        return StepsToStar(cell) == fewestSteps;
    }

    int StepsToStar(Cell cell) => stepsToStar.GetValueOrDefault(cell, int.MaxValue);

    void GameWin()
    {
        if (!IsPlaying) return;
        End(next: LeaveRound, after: WinSeconds);
        levels.SaveWin();
        cubeToPlace.Hide();
        face.ResetPosition(Head);
        Sound.Play(Sounds.Win);
        Celebrate();
        foreach (var cube in cubeSpawner.Children) cube.PunchScale(1.2f).Repeat(3);
    }

    /// <summary>Bursts the caterpillar, and then starts the same level again.</summary>
    /// <param name="cause">The cube that has touched a thorn, or the head if the caterpillar is stuck.</param>
    void GameOver(Node cause)
    {
        if (!IsPlaying) return;
        End(next: Play, after: LoseSeconds);
        cubeToPlace.Hide();
        cause.MarkWrong();
        After(BurstDelay, BurstCaterpillar);
    }

    void BurstCaterpillar()
    {
        face.Node.Hide();
        Sound.Play(Sounds.Crash);
        var burstCenter = new Vector3(Head.X, Head.Y - 0.5f, 0.1f);
        foreach (var cube in cubeSpawner.Children)
        {
            var offset = cube.LocalPosition - burstCenter;
            var outwards = Vector3.Normalize(offset);
            var force = explosionForce * MathF.Max(0, 1 - offset.Length() / explosionRadius);
            cube.Add(new Body3D
            {
                Velocity = outwards * force + new Vector3(0, 3, 0),
                AngularVelocity = Random.InSphere() * 6,
            });
        }
    }
}
