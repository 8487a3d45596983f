namespace Whale.Vision.FlipperLens;

/// <summary>Explains the exercise to the parents.</summary>
public sealed class FzeInstructionPanel : Component
{
    public Label? instructionText;
    public Button? startGameButton;

    protected override void OnStart()
    {
        instructionText.SetText("""
            【翻转拍 - 视觉训练】

            游戏玩法：
            1. 屏幕中央会显示一个E字标，方向随机（上/下/左/右）
            2. E字标会在"大"和"小"两个状态之间切换
            3. 请在不同状态下识别E字标的开口方向
            4. 并点击下方对应的方向按钮
            5. 配合翻转拍使用，训练视觉调节能力
            6. 训练时间为5分钟
            """);
        startGameButton.OnClick(StartGame);
    }

    void StartGame()
    {
        if (FzeGameManager.Instance is { } manager) manager.ShowGamePanel();
        else Log.Error("FzeGameManager.Instance 为空，无法切换到游戏面板！");
    }
}
