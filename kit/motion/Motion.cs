namespace Whale.Kit;

/// <summary>What a thing can be told to do over some seconds. Places, turns and sizes are those below its parent.</summary>
public static class Motion
{
    public static Tween MoveTo(this Entity thing, Vector2 place, float seconds) => thing.Start(seconds, node =>
    {
        var from = node.LocalPosition2D;
        return share => node.LocalPosition2D = Vector2.Lerp(from, place, share);
    });

    public static Tween MoveTo3D(this Entity thing, Vector3 place, float seconds) => thing.Start(seconds, node =>
    {
        var from = node.LocalPosition;
        return share => node.LocalPosition = Vector3.Lerp(from, place, share);
    });

    public static Tween MoveBy(this Entity thing, Vector2 way, float seconds) => thing.Start(seconds, node =>
    {
        var from = node.LocalPosition2D;
        return share => node.LocalPosition2D = from + way * share;
    }, goesOn: true);

    /// <summary>Goes along a smooth way, evenly from point to point.</summary>
    /// <param name="nose">The angle to which its picture looks, if it is to turn with the way.</param>
    public static Tween MoveAlong(this Entity thing, Curve way, float seconds, float? nose = null) => thing.Start(seconds, node => share =>
    {
        node.LocalPosition2D = way.At(share);
        if (nose is { } ahead) node.Angle = way.AngleAt(share) - ahead;
    }).Ease(Ease.Linear);

    public static Tween ScaleTo(this Entity thing, float scale, float seconds) => thing.ScaleTo(new Vector3(scale), seconds);

    public static Tween ScaleTo(this Entity thing, Vector3 scale, float seconds) => thing.Start(seconds, node =>
    {
        var from = node.LocalScale;
        return share => node.LocalScale = Vector3.Lerp(from, scale, share);
    });

    /// <summary>Turns from its angle, 0 to under 360, straight to another one, which may lie beyond a full turn.</summary>
    public static Tween TurnTo(this Entity thing, float angle, float seconds) => thing.Start(seconds, node =>
    {
        var from = node.Angle;
        return share => node.Angle = float.Lerp(from, angle, share);
    });

    public static Tween TurnBy(this Entity thing, float degrees, float seconds) => thing.Start(seconds, node =>
    {
        var from = node.Angle;
        return share => node.Angle = from + degrees * share;
    }, goesOn: true);

    /// <summary>Changes the opacity of the thing and all that is below it.</summary>
    public static Tween FadeTo(this Entity thing, float alpha, float seconds) => thing.Start(seconds, node =>
    {
        var group = node.GetOrAdd<Group>();
        var from = group.Alpha;
        return share => group.Alpha = float.Lerp(from, alpha, share);
    });

    public static Tween ColorTo(this Drawable picture, Color color, float seconds) => picture.Start(seconds, _ =>
    {
        var from = picture.Tint;
        return share => picture.Tint = Color.Lerp(from, color, share);
    });

    /// <summary>Hands over each value on the way from one number to another, for all that has no method of its own here.</summary>
    public static Tween Animate(this Entity thing, float from, float to, float seconds, Action<float> set) =>
        thing.Start(seconds, _ => share => set(float.Lerp(from, to, share)));

    /// <summary>Grows a little and shrinks back: look here, this changed.</summary>
    public static Tween Pop(this Entity thing, float scale = 1.2f) => thing.Start(0.12f, node =>
    {
        var last = 1f;
        return share =>
        {
            var next = float.Lerp(1, scale, share);
            node.Swell *= next / last;
            last = next;
        };
    }, passes: true).Swing();

    /// <summary>Trembles, ever less, and ends where it is.</summary>
    public static Tween Shake(this Entity thing, float strength, float seconds = 0.4f) => thing.Start(seconds, node =>
    {
        var last = Vector2.Zero;
        return share =>
        {
            var next = Tremor(1 - share) * strength;
            node.Sway += next - last;
            last = next;
        };
    }, passes: true).Ease(Ease.Linear);

    /// <summary>
    /// Where a trembling thing is, when so much of the trembling is left. It begins and ends at its place, and goes to and fro less than
    /// three times, since it would flash otherwise.
    /// </summary>
    internal static Vector2 Tremor(float left) => new Vector2(MathF.Sin(left * 5 * MathF.PI), MathF.Sin(left * 4 * MathF.PI)) * left;

    /// <summary>Ends what moves the thing, without a call.</summary>
    public static void StopTweens(this Entity thing) => Runner(thing.ToNode()).Stop(thing.ToNode());

    internal static Node ToNode(this Entity thing) => thing as Node ?? ((Component)thing).Node;

    static Tween Start(this Entity thing, float seconds, Func<Node, Action<float>> begin, bool goesOn = false, bool passes = false)
    {
        var node = thing.ToNode();
        var tween = new Tween(thing, seconds, () => begin(node), goesOn, passes) { Frame = node.World.Time.Frame };
        Runner(node).Add(tween);
        return tween;
    }

    static Tweens Runner(Node node) => node.World.SceneRoot.GetOrAdd<Tweens>();
}
