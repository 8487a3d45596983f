using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Engine;

/// <summary>The hooks that a component's class overrides. The engine skips all others.</summary>
[Flags]
enum Hooks
{
    None = 0,
    FixedUpdate = 1,
    Update = 2,
    LateUpdate = 4,

    /// <summary>Stands for the press, the release and the click. A node that handles any of them gets all three.</summary>
    Press = 8,

    Hover = 16,
    Drag = 32,
    Pointer = Press | Hover | Drag,
    ContactStart = 64,
    Contact = 128,
    ContactEnd = 256,

    /// <summary>
    /// Set together with <see cref="Press"/> if the class overrides <see cref="Component.OnPointerRelease"/>. Such a component follows a
    /// finger until the finger is lifted.
    /// </summary>
    Release = 512,
}

static class HookTable
{
    /// <summary>The methods of <see cref="Component"/> that a class can override, each with its hook.</summary>
    static readonly HookMethod[] Methods =
    [
        new(nameof(Component.OnFixedUpdate), Hooks.FixedUpdate),
        new(nameof(Component.OnUpdate), Hooks.Update),
        new(nameof(Component.OnLateUpdate), Hooks.LateUpdate),
        new(nameof(Component.OnPointerPress), Hooks.Press),
        new(nameof(Component.OnPointerRelease), Hooks.Press | Hooks.Release),
        new(nameof(Component.OnPointerClick), Hooks.Press),
        new(nameof(Component.OnPointerEnter), Hooks.Hover),
        new(nameof(Component.OnPointerLeave), Hooks.Hover),
        new(nameof(Component.OnPointerDragStart), Hooks.Drag),
        new(nameof(Component.OnPointerDrag), Hooks.Drag),
        new(nameof(Component.OnPointerDragEnd), Hooks.Drag),
        new(nameof(Component.OnContactStart), Hooks.ContactStart, typeof(Contact)),
        new(nameof(Component.OnContact), Hooks.Contact, typeof(Contact)),
        new(nameof(Component.OnContactEnd), Hooks.ContactEnd, typeof(Contact)),
    ];

    static readonly ConcurrentDictionary<Type, Hooks> HooksByType = new();

    readonly record struct HookMethod(string Name, Hooks Hook, params Type[] Parameters);

    /// <summary>Returns the hooks that a component's class overrides.</summary>
    public static Hooks Of(Type type) => HooksByType.GetOrAdd(type, FindHooks);

    static Hooks FindHooks(Type type)
    {
        var hooks = Hooks.None;
        foreach (var method in Methods)
            if (Overrides(type, method)) hooks |= method.Hook;
        return hooks;
    }

    static bool Overrides(Type type, HookMethod method)
    {
        const BindingFlags instanceMethods = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public;
        var usedMethod = type.GetMethod(method.Name, instanceMethods, method.Parameters)!;
        return usedMethod.DeclaringType != typeof(Component);
    }
}
