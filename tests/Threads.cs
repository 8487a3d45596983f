using System.Runtime.CompilerServices;

namespace Whale.Tests;

/// <summary>Tests that wait for something hold a thread of the pool, which adds new ones so slowly that answers come too late.</summary>
static class Threads
{
    [ModuleInitializer]
    internal static void HaveEnough() => ThreadPool.SetMinThreads(64, 64);
}
