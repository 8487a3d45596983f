namespace Whale.Vision.Following;

/// <summary>
/// The pages of an exercise: before it starts, during training, and during a rest. The start and rest pages cover the scene.
/// </summary>
static class ExercisePages
{
    /// <summary>Height of the face and of the preview.</summary>
    const float Height = 300;

    public static Button StartButton() => Button(Icons.Play, "开始训练", Theme.Teal);
    public static Label Clock() => Counter(Art.Emoji("hourglass-not-done"), "");

    /// <param name="path">Corners of the ball's path in the preview, in the units of <see cref="BallPreview.Path"/>.</param>
    /// <param name="ball">The ball of the exercise. The one in the preview looks the same.</param>
    /// <param name="scenery">Background of the training, whose sky colour the preview has. The page itself has the usual backdrop.</param>
    public static Node StartPage(string title, Vector2[] path, Ball ball, Scenery scenery, Button startButton)
    {
        var face = Drawing(new Face(), Height, Height);
        var preview = new BallPreview { Path = path, ExerciseBall = ball, WatchingFace = face, BackgroundColor = scenery.TopColor };
        var page = Panel(title,
            Row(Drawing(preview, Height * 2, Height), face),
            Text("头不动，只用眼睛跟着小球走。"),
            startButton);
        return page.With(new Backdrop());
    }

    public static Node TrainingPage(params ReadOnlySpan<Entity> items) => HiddenPage(Layer(items), Sounds.Go);

    public static Node RestPage(params ReadOnlySpan<Entity> items)
    {
        var face = Drawing(new Face { IsAsleep = true }, Height, Height);
        var page = Panel("真棒！休息一下", [face, .. items]).With(new Backdrop());
        return HiddenPage(page, Sounds.Win);
    }

    /// <summary>Hides the page. Each time the page appears, it plays a sound, because the child's eyes may be closed.</summary>
    static Node HiddenPage(Node page, SoundClip sound)
    {
        page.Hide();
        return page.With(new SoundSource { Clip = sound, PlaysWhenShown = true });
    }
}
