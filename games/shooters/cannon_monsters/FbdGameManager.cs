namespace Whale.Shooters.CannonMonsters;

/// <summary>
/// Runs one level after another, endlessly. In each level, the child shoots sweets into the mouths of hungry monsters. All monsters and
/// flying sweets are children of this node.
/// </summary>
public sealed class FbdGameManager : Component, IUnsavedProgress
{
    /// <summary>Number of hits in a row needed for praise.</summary>
    const int MinPraisedHits = 3;

    public FbdCannonController cannon;
    public Label levelText, monstersText;

    int currentLevel;
    int hitsInARow;

    /// <summary>Always true, because the level isn't saved. When the game is opened again, it begins with the first one.</summary>
    public bool HasUnsavedProgress => true;

    FbdLevelManager LevelManager => Node.Get<FbdLevelManager>()!;

    protected override void OnStart() => StartLevel(1);

    protected override void OnUpdate()
    {
        var isAimed = LevelManager.activeMonsters.Exists(monster => cannon.PointsAt(monster.Node.Position2D));
        // The hand waits beside the button until the cannon points at a monster, and then presses it.
        var gesture = isAimed ? HandGesture.Hold : HandGesture.Wait;
        cannon.fireButton.ShowGuideHand(gesture, idleSeconds: 10);
    }

    void StartLevel(int level)
    {
        currentLevel = level;
        levelText.Text = $"第{level}关";
        LevelManager.GenerateMonsters(level);
    }

    /// <summary>Shows how many monsters are still hungry. If there are none, the next level begins.</summary>
    public void UpdateMonstersRemaining(int count)
    {
        monstersText.Text = $"{count}";
        if (count > 0) return;
        Sound.Play(Sounds.LevelUp);
        Celebrate();
        StartLevel(currentLevel + 1);
        levelText.PunchScale(1.5f);
    }

    public void CountHit(Node monster)
    {
        cannon.OnSweetEaten();
        hitsInARow++;
        Sound.Play(Sounds.Combo(hitsInARow));
        if (hitsInARow >= MinPraisedHits) monster.ShowFloatingText($"连中{hitsInARow}个！");
    }

    public void CountMiss()
    {
        cannon.OnSweetMissed();
        hitsInARow = 0;
    }

    protected override bool OnBack()
    {
        FbdSceneTransitionManager.LoadScene(World, "FbdMainMenu");
        return true;
    }
}
