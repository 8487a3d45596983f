using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Engine;

/// <summary>The per-frame hooks that a component's class really has, so that nobody is called for nothing.</summary>
[Flags]
enum Hooks
{
    None = 0,
    FixedUpdate = 1,
    Update = 2,
    LateUpdate = 4,
}

static class HookTable
{
    static readonly ConcurrentDictionary<Type, Hooks> Known = new();

    public static Hooks Of(Type type) => Known.GetOrAdd(type, static type =>
        Overrides(type, nameof(Component.OnFixedUpdate), Hooks.FixedUpdate)
        | Overrides(type, nameof(Component.OnUpdate), Hooks.Update)
        | Overrides(type, nameof(Component.OnLateUpdate), Hooks.LateUpdate));

    static Hooks Overrides(Type type, string method, Hooks hook) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType
            == typeof(Component) ? Hooks.None : hook;
}
