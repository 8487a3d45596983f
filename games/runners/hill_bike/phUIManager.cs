namespace Whale.Runners.HillBike;

/// <summary>What the rider reads: how far he is, and a cheer while he rides on the back wheel or flies.</summary>
public sealed class phUIManager : Component
{
    public Label? gameStateText, distanceText;

    public void UpdateReachedDistanceText(float distance) => distanceText.SetText($"{MathF.Round(distance)}");
    public void UpdateTextState(bool isForwardWheelInAir) => gameStateText.SetText(isForwardWheelInAir ? "前进" : "");
}
