namespace Whale.Dichoptic.TargetFish;

/// <summary>Runs one level after another. In each, the child has to tap all fish of one kind before the time is up.</summary>
public sealed class zchyGameManager : Game
{
    /// <summary>Minimum distance between fish at the start, if the tank has enough room for it.</summary>
    const float Gap = 1.7f;

    /// <summary>
    /// A tap counts if a fish was at the tapped position up to this many seconds ago, because children need time to react.
    /// </summary>
    const float Lateness = 0.7f;

    /// <summary>Seconds by which <see cref="Lateness"/> grows after each lost level.</summary>
    const float MoreLateness = 0.25f;

    const float MaxLateness = 1.2f;

    /// <summary>When a level starts, a large picture of the wanted fish is shown for this many seconds.</summary>
    const float FirstLook = 1;

    /// <summary>The picture of the wanted fish takes this many seconds to fly to its panel.</summary>
    const float Flight = 0.5f;

    /// <summary>After a lost level, the missed fish line up beside the result page, this far from the middle of the screen.</summary>
    const float Aside = 7.6f;

    /// <summary>Position of the wanted fish's picture on its panel.</summary>
    static readonly Vector2 OnPlate = new(-190, 0);

    /// <summary>Offset from the panel to the middle of the screen, where the picture of the wanted fish first appears.</summary>
    static readonly Vector2 InMiddle = new(40, -560);

    public Template fishPrefab;

    /// <summary>Node in the middle of the tank. All fish are its children.</summary>
    public Node fishSpawnArea;

    public Node successPanel, failPanel;
    public Label levelText, remainingFishText;
    public RoundTimer clock;
    public Picture targetFishImage;

    /// <summary>Fish that can still be tapped, the wanted ones first.</summary>
    readonly List<zchyFish> allFishList = [];

    float lateness = Lateness;
    int remainingTargetFish;

    /// <summary>The fish that the guide hand points at if the child finds none.</summary>
    zchyFish? example;

    public int currentLevel { get; private set; } = 1;

    /// <summary>Starts again with the first level.</summary>
    public void StartGame()
    {
        currentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        foreach (var fish in fishSpawnArea.Children) fish.Destroy();
        allFishList.Clear();
    }

    protected override void Begin()
    {
        var level = Level.Of(currentLevel);
        remainingTargetFish = Random.Range(level.MinTargets, level.MaxTargets + 1);
        var targetKind = Random.Range(0, Props.Fish.Length);
        SpawnFish(level, targetKind);
        example = allFishList[0];
        levelText.Text = $"第 {currentLevel} 关";
        targetFishImage.Art = Props.Fish[targetKind];
        ShowRemaining();
        clock.Begin(level.Seconds, OnTimeUp);
        clock.Stop();
        After(FirstLook + Flight, clock.Resume);
        ShowWanted();
    }

    void ShowWanted()
    {
        var fish = targetFishImage.Node;
        fish.StopTweens();
        (fish.LocalPosition2D, fish.UniformScale) = (InMiddle, 4);
        fish.MoveToLocal(OnPlate, Flight).Ease(Ease.InOut).Delay(FirstLook);
        fish.ScaleTo(1, Flight).Ease(Ease.InOut).Delay(FirstLook);
    }

    /// <summary>Creates the fish that the child has to find, and also fish of the two other kinds.</summary>
    void SpawnFish(Level level, int targetKind)
    {
        var others = level.Fish - remainingTargetFish;
        var half = (int)MathF.Round(others / 2f);
        var positions = new Queue<Vector2>(Random.Scatter(level.Fish, new Rect(-zchyFish.Boundary, zchyFish.Boundary), Gap));
        Spawn(remainingTargetFish, targetKind);
        Spawn(half, targetKind == 0 ? 1 : 0);
        Spawn(others - half, targetKind == 2 ? 1 : 2);

        void Spawn(int count, int kind)
        {
            while (count-- > 0)
            {
                var fish = fishPrefab.Instantiate(fishSpawnArea).Get<zchyFish>()!;
                fish.SetOut(level, Props.Fish[kind], kind == targetKind, positions.Dequeue());
                allFishList.Add(fish);
            }
        }
    }

    protected override void OnUpdate()
    {
        foreach (var finger in World.Pointer.Touches)
            if (IsPlaying && finger.WasPressed) CheckFishClick(World.Pointer.ScreenToWorld(finger.Point));
        ShowGuideHand(example && example.IsEnabled ? example : null, idleSeconds: 10);
    }

    void CheckFishClick(Vector2 position)
    {
        if (allFishList.Find(fish => fish.IsAt(position, lateness)) is not { } tapped) Burst.ShowAt(World.SceneRoot, new(position, 0), BurstLook.Ring, width: 2);
        else if (tapped.isTargetFish) OnTargetFishClicked(tapped);
        else tapped.MarkWrong();
    }

    void OnTargetFishClicked(zchyFish fish)
    {
        allFishList.Remove(fish);
        fish.Leave();
        remainingTargetFish--;
        ShowRemaining();
        if (remainingTargetFish == 0) WinLevel();
    }

    void ShowRemaining()
    {
        remainingFishText.Text = $"剩余目标：{remainingTargetFish} 条";
        targetFishImage.PunchScale(1.1f);
    }

    public void WinLevel()
    {
        currentLevel++;
        Win(successPanel);
    }

    /// <summary>Highlights the missed fish, and then lines them up beside the result page.</summary>
    void OnTimeUp()
    {
        lateness = MathF.Min(lateness + MoreLateness, MaxLateness);
        foreach (var fish in allFishList)
        {
            if (fish.isTargetFish) fish.GrowTo(1.7f);
            else fish.FadeTo(0.2f, 0.4f);
        }
        LoseUnlessRecord(failPanel);
        After(ResultDelay, LineUp);
    }

    void LineUp()
    {
        var missed = allFishList.FindAll(fish => fish.isTargetFish);
        var rows = (missed.Count + 1) / 2;
        for (var i = 0; i < missed.Count; i++)
            missed[i].SwimTo(new(i % 2 == 0 ? -Aside : Aside, (i / 2 - (rows - 1) / 2f) * MathF.Min(2, zchyFish.Boundary.Y * 2 / rows)));
    }
}
