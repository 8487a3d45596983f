namespace Whale.Engine;

/// <summary>
/// Lets the fingers of a hand press and click a node only once together, because small children press with several fingers at once.
/// </summary>
sealed class HandRules(World world)
{
    Node? lastClickedNode;
    double lastClickTime;

    /// <summary>Presses a node, unless another finger of the same hand has done so.</summary>
    public void PressOnce(Node node, Finger finger)
    {
        if (!HasHandPressed(node, finger)) node.Notify(static component => component.OnPointerPress());
    }

    /// <summary>
    /// Returns whether another finger of the same hand has already pressed this node, or the button that was in its place before.
    /// </summary>
    bool HasHandPressed(Node node, Finger finger)
    {
        if (!finger.FollowsAnother) return false;
        var control = node.Get<Control>();
        var others = world.Input.Fingers.Where(other => other != finger);
        return others.Any(other => other.Gesture.BeganOn(node) || HasMadeControlAppear(other));

        // A control that has appeared since the other finger came down has probably replaced the one under that finger.
        bool HasMadeControlAppear(Finger other) => control && other.IsDown && control.AppearTime >= other.PressTime;
    }

    /// <summary>Clicks a node, unless another finger has clicked it since this one came down.</summary>
    public void ClickOnce(Node node, Finger finger)
    {
        if (node == lastClickedNode && lastClickTime > finger.PressTime) return;
        lastClickedNode = node;
        lastClickTime = world.Time.RealNow;
        node.Notify(static component => component.OnPointerClick());
    }
}
