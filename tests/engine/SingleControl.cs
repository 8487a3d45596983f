namespace Whale.Tests.Engine;

/// <summary>A scene with one button, slider, list or text field in the centre of the screen.</summary>
static class SingleControl
{
    /// <summary>A screen point at which there is nothing.</summary>
    public static readonly Vector2 BottomLeft = new(Input.EdgeWidth);

    public static Vector2 Center => Screen.Size / 2;

    /// <summary>Opens the scene with a control of this type, which is 100 points wide and high.</summary>
    public static (Play, T) Open<T>() where T : Component, new()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddChild("Canvas").Add<Canvas>();
            canvas.Node.AddChild("Control").Add<Box>().Node.Add<T>();
        });
        return (play, play.Get<T>());
    }
}
