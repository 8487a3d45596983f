namespace Whale.Vision.GaborTraining;

/// <summary>An answer to choose from: a left and a right row of Gabor patches, which may be at different heights.</summary>
public sealed class zyzzGaborPair : Component
{
    /// <summary>Gap between two patches, as a fraction of their width.</summary>
    const float PatchGap = 0.3f;

    const float MAX_CONTAINER_WIDTH = 800;
    const float MIN_GABOR_SIZE_PX = 20;
    const float MAX_GABOR_SIZE_PX = 100;

    // Colours of the border around a right and a wrong answer.
    static readonly Color RightAnswerColor = new(0.2f, 1, 0.2f);
    static readonly Color WrongAnswerColor = new(1, 0.2f, 0.2f);

    /// <summary>The left and the right row of patches. Despite their names, both are horizontal.</summary>
    public GaborRow leftColumn, rightColumn;

    public Button clickButton;
    public FeedbackBorder feedbackBorder;

    int pairIndex;

    /// <summary>Screen points per millimetre.</summary>
    float scale;

    protected override void OnStart() => clickButton.OnClick(() => World.Find<zyzzTrainingLevel>()?.OnPairSelected(pairIndex));

    /// <summary>Returns the width of a patch in points. It is limited, so that all patches of a row fit.</summary>
    public static float ShownSize(float diameterMM)
    {
        var size = diameterMM * zyzzGaborGenerator.MM_TO_PIXEL;
        var rowWidth = size * (GaborRow.PatchCount + (GaborRow.PatchCount - 1) * PatchGap);
        // A row that is too wide shrinks until it fits. Its patches are then 107 points wide, more than the maximum for narrower rows.
        if (rowWidth > MAX_CONTAINER_WIDTH) return size * MAX_CONTAINER_WIDTH / rowWidth;
        return Math.Clamp(size, MIN_GABOR_SIZE_PX, MAX_GABOR_SIZE_PX);
    }

    /// <summary>Shows two rows of new Gabor patches.</summary>
    /// <param name="offset">Height of the right row above the left one, in millimetres.</param>
    public void Initialize(int index, float diameterMM, float offset)
    {
        pairIndex = index;
        var shownSize = ShownSize(diameterMM);
        scale = shownSize / diameterMM;

        var patch = zyzzGaborGenerator.GenerateGaborTexture(diameterMM, shownSize);
        var distance = shownSize * (1 + PatchGap);
        leftColumn.Show(patch, shownSize, distance, offsetY: 0);
        rightColumn.Show(patch, shownSize, distance, offsetY: offset * scale);
    }

    /// <summary>Moves each patch of the right row up or down by a random distance.</summary>
    public void ApplyRandomNoise(float noiseStdDevMM) => rightColumn.Scatter(noiseStdDevMM * scale);

    public void SetHighlight(bool isCorrect) => feedbackBorder.Show(isCorrect ? RightAnswerColor : WrongAnswerColor);

    public void ResetHighlight() => feedbackBorder.Clear();
}
