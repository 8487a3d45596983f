namespace Whale.Tests.App;

/// <summary>A test that needs clicks from the system; where nothing makes them the test is reported as skipped.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithFingersAttribute : FactAttribute
{
    public FactWithFingersAttribute() => Skip = Fingers.Exist ? null : "Nothing makes clicks here: install libxtst6.";
}
