namespace Whale.Dichoptic.TargetFish;

/// <summary>Leads through the levels: in each the child taps all fish of one kind before the time is up.</summary>
public sealed class zchyGameManager : Single<zchyGameManager>
{
    /// <summary>Seconds in which the child sees how a level ended, before a panel covers it.</summary>
    const float LookBack = 1.2f;

    /// <summary>From fish to fish at first, as far as there is room for all.</summary>
    const float Gap = 1.7f;

    public zchyUIManager screens;
    public zchyAudioManager sounds;
    public Template fishPrefab;

    /// <summary>The middle of the tank. All fish are below it.</summary>
    public Node fishSpawnArea;

    /// <summary>Those that can still be tapped, the wanted ones first.</summary>
    readonly List<zchyFish> allFishList = [];

    int currentLevel;
    int remainingTargetFish;
    bool isGameRunning;

    public void StartGame() => StartLevel(1);
    public void NextLevel() => StartLevel(currentLevel + 1);
    public void RestartLevel() => StartLevel(currentLevel);

    void StartLevel(int number)
    {
        var level = Level.Of(number);
        (currentLevel, isGameRunning) = (number, true);
        remainingTargetFish = Random.Range(level.FewestTargets, level.MostTargets + 1);
        var targetKind = Random.Range(0, Props.Fish.Length);
        SpawnFish(level, targetKind);
        screens.ShowGamePanel();
        screens.UpdateLevelText(number);
        screens.UpdateTargetFishImage(Props.Fish[targetKind]);
        screens.UpdateRemainingFishText(remainingTargetFish);
        screens.clock.Begin(level.Seconds, () => GameOver(isSuccess: false));
    }

    /// <summary>The other two kinds share what is left of the school.</summary>
    void SpawnFish(Level level, int targetKind)
    {
        foreach (var fish in fishSpawnArea.Children) fish.Destroy();
        allFishList.Clear();
        var others = level.Fish - remainingTargetFish;
        var half = (int)MathF.Round(others / 2f);
        var places = new Queue<Vector2>(Random.Scatter(level.Fish, new Rect(-zchyFish.Boundary, zchyFish.Boundary), Gap));
        Spawn(remainingTargetFish, targetKind);
        Spawn(half, targetKind == 0 ? 1 : 0);
        Spawn(others - half, targetKind == 2 ? 1 : 2);

        void Spawn(int count, int kind)
        {
            while (count-- > 0)
            {
                var fish = fishPrefab.Make(fishSpawnArea).Get<zchyFish>()!;
                fish.SetOut(level, Props.Fish[kind], kind == targetKind, places.Dequeue());
                allFishList.Add(fish);
            }
        }
    }

    protected override void OnUpdate()
    {
        if (isGameRunning && Input.WasPointerPressed && !World.Pointer.IsOverInterface) CheckFishClick(World.Pointer.ToWorld(Input.Pointer));
    }

    void CheckFishClick(Vector2 place)
    {
        if (allFishList.Find(fish => fish.IsAt(place)) is not { } tapped) Burst.At(World.SceneRoot, new(place, 0), BurstLook.Ring, width: 2);
        else if (tapped.isTargetFish) OnTargetFishClicked(tapped);
        else OnWrongFishClicked(tapped);
    }

    void OnTargetFishClicked(zchyFish fish)
    {
        allFishList.Remove(fish);
        fish.Leave();
        sounds.PlayCorrectSound();
        screens.UpdateRemainingFishText(--remainingTargetFish);
        if (remainingTargetFish == 0) GameOver(isSuccess: true);
    }

    void OnWrongFishClicked(zchyFish fish)
    {
        sounds.PlayWrongSound();
        fish.Shake(0.25f);
    }

    void GameOver(bool isSuccess)
    {
        isGameRunning = false;
        screens.clock.Stop();
        if (isSuccess) sounds.PlaySuccessSound();
        else sounds.PlayFailSound();
        foreach (var missed in allFishList.Where(fish => fish.isTargetFish)) missed.Node.Pop(1.7f).Repeat(4);
        After(LookBack, isSuccess ? screens.ShowSuccessPanel : screens.ShowFailPanel);
    }
}
