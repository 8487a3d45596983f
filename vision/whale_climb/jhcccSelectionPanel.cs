using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>
/// Finds out how far the red and the blue whale may part, first one way and then the other, until the child sees two of them.
/// It begins anew each time it is shown.
/// </summary>
public sealed class jhcccSelectionPanel : Component
{
    /// <summary>A hundred points are a unit of the world, and the game asks for half of what the child can do.</summary>
    const float UnitsPerPoint = 0.5f / 100;

    public Picture? redImage, blueImage;
    public Button? separateButton, confirmButton;
    public Label? modeText;

    /// <summary>What is there while the whales rest, and while they part.</summary>
    public Node? restingPage, movingPage;

    /// <summary>Points a second, of each whale.</summary>
    public float moveSpeed = 300;

    bool isGatherMode, isMoving;
    float distance, gatherValue;

    protected override void OnStart()
    {
        separateButton.OnClick(OnSeparateButtonPressed);
        confirmButton.OnClick(() => Take(distance));
    }

    protected override void OnEnable() => Rest(isGatherNext: true);

    protected override void OnUpdate()
    {
        if (!isMoving) return;
        distance += moveSpeed * Time.Delta;
        Pair.Part(redImage, blueImage, isGatherMode ? distance : -distance);
        if (redImage && RangeGuide.IsAtEdge(redImage)) Take(0);
    }

    void Rest(bool isGatherNext)
    {
        (isMoving, distance, isGatherMode) = (false, 0, isGatherNext);
        Pair.Part(redImage, blueImage, 0);
        modeText.SetText(isGatherMode ? "现在检查集合范围" : "现在检查散开范围");
        restingPage.ShowInsteadOf(movingPage);
    }

    void OnSeparateButtonPressed()
    {
        isMoving = true;
        movingPage.ShowInsteadOf(restingPage);
    }

    void Take(float value)
    {
        if (isGatherMode)
        {
            Log.Info($"集合值: {value}");
            gatherValue = value;
            Rest(isGatherNext: false);
            return;
        }
        Log.Info($"散开值: {value}");
        isMoving = false;
        jhcccGameManager.Instance?.StartGame(gatherValue * UnitsPerPoint, value * UnitsPerPoint);
    }
}
