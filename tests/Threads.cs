using System.Runtime.CompilerServices;

namespace Whale.Tests;

/// <summary>Raises the minimum size of the thread pool. Waiting tests block some threads, and the pool adds others too slowly.</summary>
static class Threads
{
    [ModuleInitializer]
    internal static void HaveEnough() => ThreadPool.SetMinThreads(64, 64);
}
