namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>A marker hops around the head of the chain, and a tap puts the next cube where it stands.</summary>
public sealed class GameController : Component
{
    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    /// <summary>Seconds after a hop in which a tap still means the place before, for hands that are slower than eyes.</summary>
    const float Grace = 0.25f;

    const float WinSeconds = 1.6f, LoseSeconds = 2;

    static readonly Template Cube = new("Cube", node => node.Add(new Model { Mesh = Props.Cube, Surface = Props.Polished }));

    public Node startPanel, levelPanel, gamePanel;
    public Node cubeSpawner, cubeToPlace;
    public Button startButton;
    public Label levelText;
    public Levels levels;
    public CameraFollow view;
    public MainCubeManager head;

    readonly List<Cell> allCubePositions = [];
    CubeMap map = null!;
    int currentLevel;
    Cell markerBefore;
    double hopTime;

    public bool isGameOver { get; private set; } = true;

    /// <summary>Where the marker stands.</summary>
    public Cell Marker { get; private set; }

    /// <summary>Seconds between two hops. They get fewer from level to level.</summary>
    float cubeChangePlaceSpeed => MathF.Max(1.4f - 0.04f * (currentLevel - 1), 1);

    public Cell Head => allCubePositions[^1];

    public bool IsPositionEmpty(Cell cell) => !map.IsWall(cell) && !allCubePositions.Contains(cell);

    protected override void OnStart()
    {
        startButton.OnClick(ShowLevelSelect);
        cubeToPlace.Hide();
        head.Node.Hide();
    }

    void ShowStart() => startPanel.Open();

    void ShowLevelSelect()
    {
        Clear();
        levelPanel.Open(ShowStart);
    }

    public void JumpToLevel(int level)
    {
        Clear();
        gamePanel.Open(ShowLevelSelect);
        (currentLevel, map, isGameOver) = (level, CubeMap.Of(level), false);
        levelText.Text = $"第 {level} 关";
        view.Look(map);
        foreach (var cell in map.Cells)
        {
            Put(cell, Props.Hollow, Color.Hex("#5B6FC4"));
            if (map.IsWall(cell)) Put(cell, Props.Cube, Color.Hex("#8796B5"));
            if (map.IsThorn(cell)) Put(cell, Props.Thorn, Theme.Red).TurnBy(360, 9).Ease(Ease.Linear).Repeat();
        }
        var star = cubeSpawner.AddChild("Star");
        star.LocalPosition = new(map.Star.X, map.Star.Y, -0.1f);
        star.Sprite(Art.Icon("glowing-star"), 1);
        star.ScaleTo(1.2f, 0.5f).Swing().Repeat();
        foreach (var cell in map.Chain) Grow(cell);
        head.Node.Show();
        head.JumpTo(Head);
        cubeToPlace.Show();
        SpawnPosition();
    }

    Node Put(Cell cell, Mesh mesh, Color color)
    {
        var node = cubeSpawner.AddChild("Thing").At(cell.X, cell.Y);
        node.Add(new Model { Mesh = mesh, Tint = color, Surface = Props.Polished });
        return node;
    }

    Node Grow(Cell cell)
    {
        var cube = Cube.Make(cubeSpawner, new Vector3(cell.X, cell.Y, 0));
        cube.Get<Model>()!.Tint = Props.ColorOf(allCubePositions.Count);
        allCubePositions.Add(cell);
        return cube;
    }

    /// <summary>The marker hops to another free place beside the head. Where there is none the chain is stuck.</summary>
    void SpawnPosition()
    {
        Cancel(SpawnPosition);
        var free = Sides.Select(side => Head + side).Where(IsPositionEmpty).ToList();
        if (free.Count == 0)
        {
            GameOver();
            return;
        }
        (markerBefore, hopTime) = (Marker, Time.Now);
        if (free.Count > 1) free.Remove(Marker);
        Marker = Random.Pick(free);
        cubeToPlace.LocalPosition = new(Marker.X, Marker.Y, 0);
        cubeToPlace.Get<Model>()!.Tint = Props.ColorOf(allCubePositions.Count);
        cubeToPlace.Pop(1.25f);
        After(cubeChangePlaceSpeed, SpawnPosition);
    }

    protected override void OnUpdate()
    {
        if (!isGameOver && (Input.WasPointerPressed && !World.Pointer.IsOverInterface || Input.WasPressed(Key.Space))) SpawnCube();
    }

    void SpawnCube()
    {
        var isLate = Time.Now - hopTime < Grace && markerBefore.IsBeside(Head) && IsPositionEmpty(markerBefore);
        var cell = isLate ? markerBefore : Marker;
        var cube = Grow(cell);
        cube.Zoom = 0.3f;
        cube.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
        if (map.IsThorn(cell)) GameOver();
        else if (cell == map.Star) GameWin();
        else
        {
            Sound.Play(Sounds.Bounce(allCubePositions.Count - 2));
            head.ResetPosition(cell, Sides.Count(side => allCubePositions.Contains(cell + side)));
            Marker = cell;
            SpawnPosition();
        }
    }

    void GameWin()
    {
        End();
        head.ResetPosition(Head, 0);
        Sound.Play(Sounds.Win);
        Celebrate();
        levels.Win(currentLevel, 3);
        foreach (var cube in cubeSpawner.Children.Where(child => child.Name == Cube.Name)) cube.Pop(1.2f).Repeat(3);
        After(WinSeconds, currentLevel < CubeMap.Count ? () => JumpToLevel(currentLevel + 1) : ShowLevelSelect);
    }

    /// <summary>The chain bursts apart, and the same level begins again.</summary>
    void GameOver()
    {
        End();
        head.Node.Hide();
        Sound.Play(Sounds.Crash);
        foreach (var cube in cubeSpawner.Children.Where(child => child.Name == Cube.Name))
        {
            var way = cube.LocalPosition - new Vector3(Head.X, Head.Y, 1.5f);
            cube.Add(new Body3D { Velocity = Vector3.Normalize(way) * 7 + new Vector3(0, 3, 0), Spin = Random.InSphere() * 6 });
        }
        After(LoseSeconds, () => JumpToLevel(currentLevel));
    }

    void End()
    {
        isGameOver = true;
        Cancel(SpawnPosition);
        cubeToPlace.Hide();
    }

    void Clear()
    {
        CancelAll();
        End();
        head.Node.Hide();
        allCubePositions.Clear();
        foreach (var thing in cubeSpawner.Children) thing.Destroy();
    }
}
