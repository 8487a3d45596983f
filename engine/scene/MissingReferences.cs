using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Engine;

/// <summary>
/// Finds references that a scene forgot to set: public fields for nodes, components and templates that are still null once the scene is
/// built. If a reference may be null during play, use a property or a private field.
/// </summary>
static class MissingReferences
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();

    public static IEnumerable<string> Find(Node scene) =>
        from component in scene.GetAllInChildren<Component>()
        from field in Known.GetOrAdd(component.GetType(), RequiredFields)
        where field.GetValue(component) == null
        select $"{component.GetType().Name}.{field.Name} is null on the node \"{component.Node}\". Set it when you build the scene.";

    static FieldInfo[] RequiredFields(Type component) =>
        [.. component.GetFields().Where(field => !field.IsStatic && (typeof(Entity).IsAssignableFrom(field.FieldType) || field.FieldType == typeof(Template)))];
}
