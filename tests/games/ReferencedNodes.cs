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

            var values = FieldsOf(component.GetType()).Select(field => field.GetValue(component));
            var nodes = values.SelectMany(EntitiesIn).Select(entity => entity as Node ?? ((Component)entity).Node);
            // A reference to a component's own node doesn't count, because the look of each button has one.
            referencedNodes.UnionWith(nodes.Where(node => node != component.Node));
        }
        return referencedNodes;
    }

    /// <summary>Returns all fields of a component, including private ones of its base classes.</summary>
    static IEnumerable<FieldInfo> FieldsOf(Type component)
    {
        for (var type = component; type != typeof(Component); type = type.BaseType!)
        {
            foreach (var field in type.GetFields(DeclaredFields)) yield return field;
        }
    }

    static IEnumerable<Entity> EntitiesIn(object? value) => value switch
    {
        Entity entity => [entity],
        IEnumerable<Entity> entities => entities,
        _ => [],
    };
}
