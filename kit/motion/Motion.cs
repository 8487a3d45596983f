namespace Whale.Kit;

/// <summary>
/// Animations of nodes and components. Positions, angles and scales are relative to the parent. A new animation doesn't stop earlier ones:
/// call <see cref="StopTweens"/> first if both change the same value.
/// </summary>
public static class Motion
{
    // Each animation is written as two functions. The outer one runs when the animation starts, and notes the initial state. It returns the
    // inner one, which then runs in every frame.

    public static Tween MoveToLocal(this Entity entity, Vector2 position, float seconds) => entity.Move(seconds, node =>
    {
        var from = node.LocalPosition2D;
        return fraction => node.LocalPosition2D = Vector2.Lerp(from, position, fraction);
    });

    public static Tween MoveToLocal3D(this Entity entity, Vector3 position, float seconds) => entity.Start(seconds, node =>
    {
        var from = node.LocalPosition;
        return fraction => node.LocalPosition = Vector3.Lerp(from, position, fraction);
    });

    public static Tween MoveBy(this Entity entity, Vector2 offset, float seconds) => entity.Move(seconds, node =>
    {
        var from = node.LocalPosition2D;
        return fraction => node.LocalPosition2D = from + offset * fraction;
    }, isRelative: true);

    /// <summary>Moves along a curve. Each section between two points of the curve takes the same time.</summary>
    /// <param name="forwardAngle">
    /// Direction in which the picture points, in degrees. If null, the picture doesn't rotate with the curve.
    /// </param>
    public static Tween MoveAlong(this Entity entity, Curve path, float seconds, float? forwardAngle = null) => entity.Move(seconds, node => fraction =>
    {
        node.LocalPosition2D = path.At(fraction);
        if (forwardAngle is { } ahead) node.LocalAngle = path.AngleAt(fraction) - ahead;
    }).Ease(Ease.Linear);

    public static Tween ScaleTo(this Entity entity, float scale, float seconds) => entity.ScaleTo(new Vector3(scale), seconds);

    public static Tween ScaleTo(this Entity entity, Vector3 scale, float seconds) => entity.Start(seconds, node =>
    {
        var from = node.LocalScale;
        return fraction => node.LocalScale = Vector3.Lerp(from, scale, fraction);
    });

    /// <summary>Rotates an element to this angle in degrees, in the shorter direction.</summary>
    public static Tween TurnTo(this Entity entity, float angle, float seconds) => entity.Start(seconds, node =>
    {
        var from = node.LocalAngle;
        var difference = Angles.Difference(from, angle);
        return fraction => node.LocalAngle = from + difference * fraction;
    });

    public static Tween TurnBy(this Entity entity, float degrees, float seconds) => entity.Start(seconds, node =>
    {
        var from = node.LocalAngle;
        return fraction => node.LocalAngle = from + degrees * fraction;
    }, isRelative: true);

    /// <summary>Changes the opacity of an element and its children, from 0 (invisible) to 1.</summary>
    public static Tween FadeTo(this Entity entity, float alpha, float seconds) => entity.Start(seconds, node =>
    {
        var group = node.GetOrAdd<FadeGroup>();
        var from = group.Alpha;
        return fraction => group.Alpha = float.Lerp(from, alpha, fraction);
    });

    public static Tween ColorTo(this Drawable picture, Color color, float seconds) => picture.Start(seconds, _ =>
    {
        var from = picture.Tint;
        return fraction => picture.Tint = Color.Lerp(from, color, fraction);
    });

    /// <summary>Animates a number from one value to another, and passes it to a method in every frame.</summary>
    public static Tween Animate(this Entity entity, float from, float to, float seconds, Action<float> set) =>
        entity.Start(seconds, _ => fraction => set(float.Lerp(from, to, fraction)));

    /// <summary>Enlarges an element for a moment, to draw attention to it.</summary>
    public static Tween PunchScale(this Entity entity, float scale = 1.2f) => entity.Start(0.12f, node =>
    {
        // Other effects may scale the element at the same time. So this only removes the factor that it has applied itself, and applies the
        // new one.
        var appliedFactor = 1f;
        return fraction =>
        {
            var newFactor = float.Lerp(1, scale, fraction);
            node.EffectScale *= newFactor / appliedFactor;
            appliedFactor = newFactor;
        };
    }, isTemporary: true).PingPong();

    /// <summary>Shakes an element with decreasing strength. The element returns to its original position.</summary>
    /// <param name="strength">Largest offset on each axis, in screen points for UI elements, and in world units for others.</param>
    public static Tween Shake(this Entity entity, float strength, float seconds = 0.4f) => entity.Start(seconds, node =>
    {
        var offset = Vector2.Zero;
        return fraction =>
        {
            var newOffset = ShakeOffset(1 - fraction) * strength;
            node.EffectOffset += newOffset - offset;
            offset = newOffset;
        };
    }, isTemporary: true).Ease(Ease.Linear);

    /// <summary>
    /// Returns the offset of a shaking object, which is zero at the start and the end. The object moves back and forth less than three
    /// times, so that it doesn't flicker.
    /// </summary>
    /// <param name="left">Fraction of the shaking that is left, from 1 to 0.</param>
    internal static Vector2 ShakeOffset(float left)
    {
        var direction = new Vector2(MathF.Sin(left * 5 * MathF.PI), MathF.Sin(left * 4 * MathF.PI));
        return direction * left;
    }

    /// <summary>Stops all animations of an element. The methods passed to <c>Then</c> aren't called.</summary>
    public static void StopTweens(this Entity entity)
    {
        var node = entity.ToNode();
        TweensInSceneOf(node).Stop(node);
    }

    /// <summary>Returns the node itself, or the node of a component.</summary>
    internal static Node ToNode(this Entity entity) => entity as Node ?? ((Component)entity).Node;

    /// <summary>
    /// Does the same as <see cref="Start"/> for an animation of the position. Logs an error if the animation would cancel the velocity of a
    /// body.
    /// </summary>
    static Tween Move(this Entity entity, float seconds, Func<Node, Action<float>> begin, bool isRelative = false) => entity.Start(seconds, node =>
    {
        var isMovedByPhysics = node.Get<Body2D>() is { IsRunning: true } body && body.Velocity != default;
        if (isMovedByPhysics)
        {
            node.World.Log.Error($"[Motion] The node \"{node}\" has a body with a Velocity, which an animation of its position cancels. "
                + "Set the Velocity to zero first, or animate a child of the node.");
        }
        return begin(node);
    }, isRelative);

    /// <param name="begin">
    /// Called when the animation starts. Returns a method that updates the node, given the progress from 0 to 1.
    /// </param>
    /// <param name="isRelative">Whether each repetition continues where the previous one has ended.</param>
    /// <param name="isTemporary">Whether stopping the animation early restores the node's original state.</param>
    static Tween Start(this Entity entity, float seconds, Func<Node, Action<float>> begin, bool isRelative = false, bool isTemporary = false)
    {
        var node = entity.ToNode();
        var currentFrame = node.World.Time.Frame; // No time has passed yet in this frame, so the animation begins in the next one.
        var tween = new Tween(entity, seconds, () => begin(node), isRelative, isTemporary) { FrameToSkip = currentFrame };
        TweensInSceneOf(node).Add(tween);
        return tween;
    }

    static Tweens TweensInSceneOf(Node node) => node.World.SceneRoot.GetOrAdd<Tweens>();
}
