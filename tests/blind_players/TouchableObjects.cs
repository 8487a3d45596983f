using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Tests.BlindPlayers;

/// <summary>
/// Positions of everything on the screen that can be touched or hit, for players who know where the objects are. Each object has a number.
/// After the last object, the numbers begin again with the first one.
/// </summary>
static class TouchableObjects
{
    /// <summary>Known results of <see cref="IsPressable"/>, because reflection is slow.</summary>
    static readonly ConcurrentDictionary<Type, bool> PressableTypes = [];

    /// <summary>Counts the objects in the order in which the game has created them.</summary>
    public static Vector2 At(World world, int number) => Pick(PositionsIn(world), number);

    /// <summary>Counts the objects from the left. The order in which the game has created them could give away the solution.</summary>
    public static Vector2 FromLeft(World world, int number, Vector2? except = null)
    {
        var others = PositionsIn(world).Where(position => position != except);
        return Pick([.. others.OrderBy(position => position.X)], number);
    }

    public static Vector2 FromBelow(World world, int number) => Pick([.. PositionsIn(world).OrderBy(position => position.Y)], number);

    /// <summary>Returns the centre of the screen if there is no object.</summary>
    static Vector2 Pick(List<Vector2> positions, int number) =>
        positions.Count > 0 ? positions[number % positions.Count] : Screen.Size / 2;

    static List<Vector2> PositionsIn(World world)
    {
        var components = world.FindAll<Component>().Where(component => component is Collider || IsPressable(component.GetType()));
        var nodes = components.Select(component => component.Node).Distinct();
        var positions = nodes.Select(world.Viewport.ScreenPositionOf);
        return [.. positions.Where(IsOnScreen)];
    }

    static bool IsOnScreen(Vector2 position) => position == Vector2.Clamp(position, default, Screen.Size);

    /// <summary>Whether components of this type override a method that is called when they are touched.</summary>
    static bool IsPressable(Type component) => PressableTypes.GetOrAdd(component, static component =>
    {
        string[] methods = ["OnPointerPress", "OnPointerClick", "OnPointerDrag"];
        const BindingFlags anyAccess = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public;
        return Array.Exists(methods, method => component.GetMethod(method, anyAccess)!.DeclaringType != typeof(Component));
    });
}
