namespace Whale.Tests.App;

/// <summary>A test that simulates mouse clicks and key presses. It is skipped if the library for them is missing.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithSimulatedInputAttribute : FactAttribute
{
    public FactWithSimulatedInputAttribute() =>
        Skip = SimulatedInput.IsAvailable ? null : "Clicks and key presses can't be simulated: install libxtst6.";
}
