namespace Whale.Shooters.CannonMonsters;

public sealed class FbdMenuManager : Component
{
    public Node? menuPanel, instructionsPanel;
    public Button? startButton, instructionsButton, closeButton;

    protected override void OnStart()
    {
        startButton.OnClick(() => FbdSceneTransitionManager.LoadScene(World, "FbdGameScene"));
        instructionsButton.OnClick(() => instructionsPanel.Open(back: HideInstructions));
        closeButton.OnClick(HideInstructions);
    }

    void HideInstructions() => menuPanel.Open();
}
