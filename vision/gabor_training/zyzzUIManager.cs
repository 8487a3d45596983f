using Whale.Vision.TrueSize;
using static Whale.Vision.GaborTraining.zyzzTrainingLevel;
using static Whale.Vision.GaborTraining.zyzzVisionTest;

namespace Whale.Vision.GaborTraining;

/// <summary>Switches between the menu, the acuity test, the choice of difficulty and the training, and fills in their texts.</summary>
public sealed class zyzzUIManager : Component, IUnsavedProgress
{
    // Colours of the texts that say whether an answer was right.
    public Color correctColor = Theme.Green;
    public Color incorrectColor = Theme.Red;

    public Node mainMenuPanel, visionTestPanel, difficultySelectionPanel, trainingPanel;
    public Button startTestButton, upButton, downButton, leftButton, rightButton;
    public Button easyButton, mediumButton, hardButton, returnToMenuButton, newQuestionButton;
    public AcuityTestE eOptotypeImage;
    public Label visionLevelText, questionCountText, feedbackText;
    public Label testResultText, hintText;
    public Label difficultyText, statsText, trainingFeedbackText;

    /// <summary>Whether the child has trained since the last acuity test.</summary>
    bool hasTrained;

    /// <summary>Whether going back now would discard an acuity test that hasn't led to any training yet.</summary>
    public bool HasUnsavedProgress => visionTestPanel.IsOpen() || (difficultySelectionPanel.IsOpen() && !hasTrained);

    protected override void OnStart()
    {
        startTestButton.OnClick(() => CalibrationPage.OpenIfNeeded(Ruler, StartTest));
        upButton.OnClick(() => Answer(EDirection.Up));
        downButton.OnClick(() => Answer(EDirection.Down));
        leftButton.OnClick(() => Answer(EDirection.Left));
        rightButton.OnClick(() => Answer(EDirection.Right));
        easyButton.OnClick(() => StartTraining(Difficulty.Easy));
        mediumButton.OnClick(() => StartTraining(Difficulty.Medium));
        hardButton.OnClick(() => StartTraining(Difficulty.Hard));
        returnToMenuButton.OnClick(ShowMainMenu);
        newQuestionButton.OnClick(() => World.Find<zyzzTrainingLevel>()?.GenerateNewQuestion());
        ShowMainMenu();
    }

    void StartTest()
    {
        hasTrained = false;
        Show(visionTestPanel);
        World.Find<zyzzVisionTest>()?.StartTest();
    }

    void Answer(EDirection direction) => World.Find<zyzzVisionTest>()?.AnswerDirection(direction);

    void StartTraining(Difficulty difficulty)
    {
        hasTrained = true;
        Show(trainingPanel);
        World.Find<zyzzGameManager>()?.StartTraining(difficulty);
    }

    void ShowMainMenu() => Show(mainMenuPanel);

    void Show(Node panel, Action? back = null)
    {
        ClearFeedback();
        panel.Open(back);
    }

    // ---- Vision test screens ----

    public void DisplayEOptotype(EDirection direction, float heightMM)
    {
        eOptotypeImage.Direction = direction;
        eOptotypeImage.Height = heightMM;
    }

    public void UpdateVisionTestInfo(float visionValue, int currentQ, int totalQ)
    {
        visionLevelText.Text = Ruler.IsPixelSizeKnown ? $"当前测试视力: {visionValue}" : "";
        questionCountText.Text = $"题目: {currentQ}/{totalQ}";
    }

    public void ShowAnswerFeedback(bool isCorrect)
    {
        ClearFeedback();
        Write(feedbackText, isCorrect, "✓ 正确", "✗ 错误");
        After(1, ClearFeedback);
    }

    /// <summary>
    /// Shows the result of the acuity test and the difficulties to choose from. If the size of the display is unknown, the measured values
    /// are hidden.
    /// </summary>
    /// <param name="isLimitedByDisplay">Whether the test has ended because the display can't show a smaller E.</param>
    public void ShowDifficultySelection(float visionValue, bool isLimitedByDisplay)
    {
        Show(difficultySelectionPanel, back: ShowMainMenu); // back leads to the menu, because the test is over
        var measuredValues = "";
        if (Ruler.IsPixelSizeKnown)
        {
            var intendedMillimetres = zyzzGameManager.CalculateGaborDiameter(visionValue);
            // Large patches are shown smaller, so that a row fits on the screen. The text gives the size that is shown.
            var shownPoints = zyzzGaborPair.ShownSize(intendedMillimetres);
            var shownMillimetres = shownPoints / Ruler.FromMillimetres(1);
            measuredValues = $"视力值: {visionValue}\nGabor斑直径: {shownMillimetres:F2}mm\n";
        }
        testResultText.Text = $"视力测试完成！\n{measuredValues}\n请选择训练难度：";
        const string task = "好眼还是遮着，坐回屏幕前。\n哪一行最不齐，就点哪一行！";
        hintText.Text = isLimitedByDisplay ? $"这块屏幕显示不了更小的 E。\n{task}" : task;
    }

    // ---- Training screens ----

    public void UpdateTrainingStats(Difficulty difficulty, int totalQuestions, float accuracy)
    {
        var difficultyName = difficulty switch
        {
            Difficulty.Easy => "低级",
            Difficulty.Medium => "中级",
            _ => "高级",
        };
        difficultyText.Text = $"训练难度: {difficultyName}";
        statsText.Text = $"已完成题数: {totalQuestions}\n正确率: {accuracy:F1}%";
    }

    /// <summary>Shows whether the answer was right, in a line of text that fades out during the next question.</summary>
    public void ShowTrainingFeedback(bool isCorrect)
    {
        Write(trainingFeedbackText, isCorrect, "✓ 回答正确！", "✗ 回答错误");
        var text = trainingFeedbackText.Node;
        text.StopTweens();
        text.UniformScale = 0;
        text.GetOrAdd<FadeGroup>().Alpha = 1;
        var appearance = text.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        var reaction = isCorrect ? text.PunchScale(1.1f) : text.Shake(10, 0.3f);
        appearance.ThenStart(reaction); // delays the reaction until the text has appeared
        text.FadeTo(0, 0.3f).Ease(Ease.Linear).Delay(1.5f);
    }

    void Write(Label label, bool isCorrect, string correctText, string incorrectText)
    {
        label.Text = isCorrect ? correctText : incorrectText;
        label.Tint = isCorrect ? correctColor : incorrectColor;
    }

    void ClearFeedback()
    {
        Cancel(ClearFeedback); // An earlier answer may have scheduled this method.
        feedbackText.Text = "";
        trainingFeedbackText.Text = "";
    }
}
