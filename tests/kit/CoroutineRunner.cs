namespace Whale.Tests.Kit;

/// <summary>Runs a coroutine from its first frame.</summary>
sealed class CoroutineRunner(IEnumerator<Wait> steps) : Component
{
    protected override void OnStart() => Run(steps);
}
