namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>What the child reads and presses around the crate.</summary>
public sealed class yjzsgUIManager : Single<yjzsgUIManager>
{
    public Node? startPanel, gamePanel, victoryPanel, failPanel;
    public Button? startButton, continueButton, retryButton;
    public Label? remainingCountText, levelText;
    public Clock clock = null!;
    public Picture? targetFruitImage;

    protected override void OnStart()
    {
        startButton.OnClick(() => yjzsgGameManager.Instance?.StartGame());
        continueButton.OnClick(() => yjzsgGameManager.Instance?.ContinueToNextLevel());
        retryButton.OnClick(() => yjzsgGameManager.Instance?.RestartLevel());
    }

    public void ShowGamePanel(int level)
    {
        gamePanel.Open();
        levelText.SetText($"第 {level} 关");
    }

    /// <summary>Over the crate, which stays as it is.</summary>
    public void ShowResult(bool isWon)
    {
        if (isWon) Celebrate();
        (isWon ? victoryPanel : failPanel).Open();
    }

    public void UpdateTargetInfo(int kind, int remaining)
    {
        targetFruitImage.SetPicture(Fruit.Kinds[kind]);
        remainingCountText.SetText($"剩余: {remaining}");
    }

    /// <summary>Lets a found fruit fly out of the crate to the picture of what is looked for.</summary>
    public void Collect(yjzsgFruit fruit)
    {
        var node = fruit.Node;
        fruit.Destroy();
        node.StopTweens();
        if (targetFruitImage) node.SetParent(targetFruitImage.Node);
        node.MoveTo(Vector2.Zero, 0.5f).Ease(Ease.InOut).Then(() =>
        {
            if (targetFruitImage) targetFruitImage.Pop();
            node.Destroy();
        });
    }

    public void RemoveButtonListeners()
    {
        foreach (var button in (ReadOnlySpan<Button?>)[startButton, continueButton, retryButton])
            if (button) button.Clicked.Clear();
    }
}
