using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Engine;

/// <summary>
/// Finds references that a scene forgot to set: public fields for nodes, components and templates that are still null once the scene is
/// built. If a reference may be null during play, use a property or a private field.
/// </summary>
static class MissingReferences
{
    /// <summary>The fields that a scene has to set, for each type of component.</summary>
    static readonly ConcurrentDictionary<Type, FieldInfo[]> RequiredFields = new();

    /// <summary>Returns an error message for each missing reference.</summary>
    public static IEnumerable<string> Find(Node scene)
    {
        foreach (var component in scene.GetAllInChildren<Component>())
        {
            var type = component.GetType();
            foreach (var field in RequiredFields.GetOrAdd(type, FindRequiredFields))
            {
                if (field.GetValue(component) != null) continue;
                yield return $"{type.Name}.{field.Name} is null on the node \"{component.Node}\". Set it when you build the scene.";
            }
        }
    }

    static FieldInfo[] FindRequiredFields(Type component)
    {
        var publicFields = component.GetFields(BindingFlags.Instance | BindingFlags.Public);
        return [.. publicFields.Where(field => IsReference(field.FieldType))];
    }

    static bool IsReference(Type type) => typeof(Entity).IsAssignableFrom(type) || type == typeof(Template);
}
