namespace Whale.Vision.Following;

/// <summary>
/// The pages of an exercise: before it starts, during training, and during a rest. The start and rest pages cover the scene.
/// </summary>
static class ExercisePages
{
    const float Height = 300;

    public static Button StartButton() => Button(Icons.Play, "开始训练", Theme.Teal);
    public static Label Clock() => Counter(Art.Emoji("hourglass-not-done"), "");

    /// <param name="path">Corners of the ball's path in the preview, in the units of <see cref="BallPreview.Path"/>.</param>
    public static Node StartPage(string title, Vector2[] path, Ball ball, Scenery scenery, Button start)
    {
        var face = Drawing(new Face(), Height, Height);
        var example = Drawing(new BallPreview { Path = path, Ball = ball, Face = face, Ground = scenery.TopColor }, Height * 2, Height);
        return Panel(title, Row(example, face), Text("头不动，只用眼睛跟着小球走。"), start).With(new Backdrop());
    }

    public static Node TrainingPage(params ReadOnlySpan<Entity> items) => Announced(Layer(items), Sounds.Go);

    public static Node RestPage(params ReadOnlySpan<Entity> items) => Announced(
        Panel("真棒！休息一下", [Drawing(new Face { IsAsleep = true }, Height, Height), .. items]).With(new Backdrop()), Sounds.Win);

    /// <summary>Plays a sound when the page appears, because the child's eyes may be closed.</summary>
    static Node Announced(Node page, SoundClip sound)
    {
        page.Hide();
        return page.With(new SoundSource { Clip = sound, PlaysWhenShown = true });
    }
}
