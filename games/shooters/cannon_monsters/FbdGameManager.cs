namespace Whale.Shooters.CannonMonsters;

/// <summary>Runs one level after another without end. All monsters and sweets are children of its node.</summary>
public sealed class FbdGameManager : Component, IUnsavedProgress
{
    /// <summary>Shortest streak of hits that is praised.</summary>
    const int Streak = 3;

    public FbdCannonController cannon;
    public Label levelText, monstersText;

    int currentLevel, hitsInARow;

    /// <summary>Always true, because the game begins with the first level when it is opened again.</summary>
    public bool HasUnsavedProgress => true;

    protected override void OnStart() => StartLevel(1);

    protected override void OnUpdate()
    {
        var isAimed = Node.Get<FbdLevelManager>()!.activeMonsters.Exists(monster => cannon.PointsAt(monster.Node.Position2D));
        cannon.fireButton.PointOut(isAimed, after: 10);
    }

    void StartLevel(int level)
    {
        currentLevel = level;
        levelText.Text = $"第{level}关";
        Node.Get<FbdLevelManager>()!.GenerateMonsters(level);
    }

    public void UpdateMonstersRemaining(int count)
    {
        monstersText.Text = $"{count}";
        if (count > 0) return;
        Sound.Play(Sounds.LevelUp);
        Celebrate();
        StartLevel(currentLevel + 1);
        levelText.Pop(1.5f);
    }

    public void CountHit(Node monster)
    {
        cannon.OnEaten();
        Sound.Play(Sounds.Combo(++hitsInARow));
        if (hitsInARow >= Streak) monster.Say($"连中{hitsInARow}个！");
    }

    public void CountMiss()
    {
        cannon.OnMissed();
        hitsInARow = 0;
    }

    protected override bool OnBack()
    {
        FbdSceneTransitionManager.LoadScene(World, "FbdMainMenu");
        return true;
    }
}
