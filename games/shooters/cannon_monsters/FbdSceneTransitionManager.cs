namespace Whale.Shooters.CannonMonsters;

/// <summary>Fades to black, loads another scene, and fades in.</summary>
public sealed class FbdSceneTransitionManager : Drawable
{
    /// <summary>Duration of each fade, in seconds.</summary>
    const float FadeTime = 0.35f;

    float darkness;

    public static void LoadScene(World world, string scene)
    {
        if (world.Find<FbdSceneTransitionManager>() != null) return;
        var node = world.SceneRoot.AddChild("Fade");
        node.KeepInGame();
        node.Add(new Canvas { Order = 1000 });
        var fade = node.Add<FbdSceneTransitionManager>();
        fade.Run(fade.FadeAndLoadScene(scene));
    }

    IEnumerator<Wait> FadeAndLoadScene(string scene)
    {
        for (; darkness < 1; darkness += Time.RealDelta / FadeTime) yield return Wait.NextFrame;
        World.Load(scene);
        yield return Wait.NextFrame;
        for (; darkness > 0; darkness -= Time.RealDelta / FadeTime) yield return Wait.NextFrame;
        Node.Destroy();
    }

    protected override void Draw(Painter painter) => painter.Fill(painter.Window, Theme.Night.WithAlpha(Math.Clamp(darkness, 0, 1)));
}
