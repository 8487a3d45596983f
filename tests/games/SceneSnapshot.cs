using System.Text;

namespace Whale.Tests.Games;

/// <summary>Records where all visible objects of a scene are, and what the texts say.</summary>
sealed class SceneSnapshot
{
    /// <summary>Smaller movements don't count, because a released button takes long to rise completely.</summary>
    const float Precision = 0.05f;

    /// <summary>Position of each object. The keys are the paths of the nodes in the scene.</summary>
    readonly Dictionary<string, Vector3> positions = [];

    readonly string description;

    public SceneSnapshot(World world)
    {
        var text = new StringBuilder();
        foreach (var drawable in world.FindAll<Drawable>())
        {
            // Any press can hide the guide hand, so it doesn't show what a button does.
            if (drawable is GuideHand) continue;
            var node = drawable.Node;
            var path = PathOf(node);
            var labelText = (drawable as Label)?.Text;
            positions[path] = node.Position;
            text.AppendLine($"{path} {Rounded(node.Position)} {Rounded(node.Rotation.Z)} {labelText}");
        }
        description = text.ToString();
    }

    public bool LooksLike(SceneSnapshot other) => description == other.description;

    /// <summary>Returns the largest offset between an object's position in the other snapshot and in this one.</summary>
    public Vector3 LargestOffsetFrom(SceneSnapshot other)
    {
        var sharedPaths = positions.Keys.Where(other.positions.ContainsKey);
        var offsets = sharedPaths.Select(path => positions[path] - other.positions[path]);
        return offsets.MaxBy(offset => offset.Length());
    }

    static string PathOf(Node node) => node.Parent ? $"{PathOf(node.Parent)}/{node.Name}{node.SiblingIndex}" : "";

    static string Rounded(Vector3 position) => $"{Rounded(position.X)} {Rounded(position.Y)} {Rounded(position.Z)}";

    /// <summary>Returns a whole number, because a rounded float can be "-0", which isn't the same text as "0".</summary>
    static int Rounded(float value) => (int)MathF.Round(value / Precision);
}
