using System.Reflection;

namespace Whale.Tests.Games;

/// <summary>Finds the nodes that the components of a scene refer to, for example in the field <c>game.scoreText</c>.</summary>
static class ReferencedNodes
{
    const BindingFlags DeclaredFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static HashSet<Node> In(Node scene)
    {
        var referencedNodes = new HashSet<Node>();
        foreach (var component in scene.GetAllInChildren<Component>())
        {
            // The engine's own components, such as layouts, refer to all widgets.
            var isPartOfEngine = component.GetType().Assembly == typeof(Component).Assembly;
            if (isPartOfEngine) continue;

            foreach (var entity in EntitiesInFieldsOf(component))
            {
                var node = entity as Node ?? ((Component)entity).Node;
                // References to a component's own node don't count, because every button has a ButtonLook that refers to the button.
                if (node != component.Node) referencedNodes.Add(node);
            }
        }
        return referencedNodes;
    }

    static IEnumerable<Entity> EntitiesInFieldsOf(Component component)
    {
        var values = FieldsOf(component.GetType()).Select(field => field.GetValue(component));
        return values.SelectMany(EntitiesIn);
    }

    /// <summary>Returns all fields of a component, including private ones of its base classes.</summary>
    static IEnumerable<FieldInfo> FieldsOf(Type component)
    {
        for (var type = component; type != typeof(Component); type = type.BaseType!)
        {
            foreach (var field in type.GetFields(DeclaredFields)) yield return field;
        }
    }

    /// <summary>Returns the node or component that a field contains, or all of them if the field contains a list.</summary>
    static IEnumerable<Entity> EntitiesIn(object? value) => value switch
    {
        Entity entity => [entity],
        IEnumerable<Entity> entities => entities,
        _ => [],
    };
}
