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
    Press = 8,
    Hover = 16,
    Drag = 32,
    Pointer = Press | Hover | Drag,
    ContactStart = 64,
    Contact = 128,
    ContactEnd = 256,

    /// <summary>The component follows a finger until the finger is lifted.</summary>
    Release = 512,
}

static class HookTable
{
    static readonly ConcurrentDictionary<Type, Hooks> Known = new();

    public static Hooks Of(Type type) => Known.GetOrAdd(type, static type =>
        Overrides(type, nameof(Component.OnFixedUpdate), Hooks.FixedUpdate)
        | Overrides(type, nameof(Component.OnUpdate), Hooks.Update)
        | Overrides(type, nameof(Component.OnLateUpdate), Hooks.LateUpdate)
        | Overrides(type, nameof(Component.OnPointerPress), Hooks.Press)
        | Overrides(type, nameof(Component.OnPointerRelease), Hooks.Press | Hooks.Release)
        | Overrides(type, nameof(Component.OnPointerClick), Hooks.Press)
        | Overrides(type, nameof(Component.OnPointerEnter), Hooks.Hover)
        | Overrides(type, nameof(Component.OnPointerLeave), Hooks.Hover)
        | Overrides(type, nameof(Component.OnPointerDragStart), Hooks.Drag)
        | Overrides(type, nameof(Component.OnPointerDrag), Hooks.Drag)
        | Overrides(type, nameof(Component.OnPointerDragEnd), Hooks.Drag)
        | Overrides(type, nameof(Component.OnContactStart), Hooks.ContactStart, typeof(Contact))
        | Overrides(type, nameof(Component.OnContact), Hooks.Contact, typeof(Contact))
        | Overrides(type, nameof(Component.OnContactEnd), Hooks.ContactEnd, typeof(Contact)));

    static Hooks Overrides(Type type, string method, Hooks hook, params Type[] arguments) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, arguments)!.DeclaringType
            == typeof(Component) ? Hooks.None : hook;
}
