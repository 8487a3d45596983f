namespace Whale.Tests.App;

/// <summary>A test that simulates mouse clicks. It is skipped if the library for them is missing.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithFingersAttribute : FactAttribute
{
    public FactWithFingersAttribute() => Skip = Fingers.Exist ? null : "Clicks can't be simulated: install libxtst6.";
}
