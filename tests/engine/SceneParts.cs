namespace Whale.Tests.Engine;

/// <summary>Adds the parts of a UI to the scene of a test.</summary>
static class SceneParts
{
    /// <param name="order">See <see cref="Canvas.Order"/>. Of several canvases with the same order, the last one added is in front.</param>
    public static Node AddCanvas(this Node scene, int order = 0) => scene.AddChild("Canvas").Add(new Canvas { Order = order }).Node;

    /// <summary>Adds a popup that gets all input while it is visible.</summary>
    public static Node AddPopup(this Node canvas, string name) => canvas.AddChild(name).Add(new Box { IsModal = true }).Node;
}
