namespace Whale.Engine;

/// <summary>The pose of a node. Calculating it takes time, so it is stored until the node moves.</summary>
sealed class CachedPose(Node node)
{
    Pose pose;

    /// <summary>Value of <see cref="Node.LocalToWorld"/> for which <see cref="pose"/> was calculated.</summary>
    Matrix4x4 localToWorld;

    /// <summary>The node's current pose. Setting it moves the node.</summary>
    public Pose Value
    {
        get
        {
            if (localToWorld != node.LocalToWorld)
            {
                localToWorld = node.LocalToWorld;
                pose = Pose.Of(node);
            }
            return pose;
        }
        set
        {
            // Setting an equal value would mark the node as moved, too, and its matrices would be calculated again.
            var current = Value;
            if (current.Position != value.Position) node.Position = value.Position;
            if (current.Rotation != value.Rotation) node.Rotation = value.Rotation;

            // Reading the pose back from the node would add rounding errors, which would look like a change by the game.
            localToWorld = node.LocalToWorld;
            pose = value;
        }
    }
}
