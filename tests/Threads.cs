using System.Runtime.CompilerServices;

namespace Whale.Tests;

/// <summary>Gives the thread pool enough threads from the start. Waiting tests block some, and the pool adds others too slowly.</summary>
static class Threads
{
    [ModuleInitializer]
    internal static void HaveEnough() => ThreadPool.SetMinThreads(64, 64);
}
