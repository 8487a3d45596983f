using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>A ring with a red and a blue half. They part to be measured; in the game they part and meet, and the ring follows the finger.</summary>
public sealed class jhtyCircleController : Component
{
    const float ShortestMove = 0.01f;

    public required Picture redCircle, blueCircle;

    /// <summary>Points a second of each half while they are measured.</summary>
    public float separateSpeed = 100;

    /// <summary>How many times faster they are in the game.</summary>
    public float autoMoveSpeed = 2;

    /// <summary>How far from its middle it catches.</summary>
    public float circleRadius = 75;

    float parted;
    Routine? autoMovement;

    public bool IsSeparating { get; private set; }

    bool IsGathering => jhtyGameManager.Instance is { CurrentState: jhtyGameManager.GameState.SelectionPhase_Gather };

    /// <summary>How far each half has gone aside.</summary>
    public float GetCurrentDistance() => MathF.Abs(parted);

    /// <summary>Lets the halves set out, or rest where they are.</summary>
    public void OnSeparateButtonClicked() => IsSeparating = !IsSeparating;

    public void ResetCircles()
    {
        IsSeparating = false;
        Part(0);
    }

    /// <summary>The halves part by half of what was measured, one way and the other.</summary>
    public void StartAutoMovement(float gatherDistance, float spreadDistance)
    {
        StopAutoMovement();
        autoMovement = Run(PartAndMeet(gatherDistance / 2, 0, -spreadDistance / 2, 0));
    }

    public void StopAutoMovement()
    {
        autoMovement?.Stop();
        Part(0);
    }

    protected override void OnUpdate()
    {
        if (IsSeparating) Part(parted + (IsGathering ? separateSpeed : -separateSpeed) * Time.Delta);
        if (autoMovement is { IsDone: false } && Input.IsPointerDown) Node.LocalPosition2D = Canvas.FromScreen(Input.Pointer);
    }

    IEnumerator<Wait> PartAndMeet(params float[] turns)
    {
        for (var i = 0; ; i++)
        {
            var (from, to) = (parted, turns[i % turns.Length]);
            var seconds = MathF.Max(ShortestMove, MathF.Abs(to - from) / (separateSpeed * autoMoveSpeed));
            for (var elapsed = 0f; elapsed < seconds; elapsed += Time.Delta)
            {
                Part(float.Lerp(from, to, Ease.Smooth(elapsed / seconds)));
                yield return Wait.NextFrame;
            }
            Part(to);
        }
    }

    void Part(float distance)
    {
        parted = distance;
        Pair.Part(redCircle, blueCircle, distance);
    }
}
