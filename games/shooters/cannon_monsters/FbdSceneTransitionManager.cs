namespace Whale.Shooters.CannonMonsters;

/// <summary>Fades to black, loads another scene, and fades in.</summary>
public sealed class FbdSceneTransitionManager : Drawable
{
    /// <summary>Duration of each fade, in seconds.</summary>
    const float FadeTime = 0.35f;

    /// <summary>Opacity of the black, from 0 to 1. It can exceed this range by less than one frame's change.</summary>
    float darkness;

    public static void LoadScene(World world, string scene)
    {
        var isFading = world.Find<FbdSceneTransitionManager>() != null;
        if (isFading) return;
        var node = world.SceneRoot.AddChild("Fade");
        node.KeepInGame(); // remains when the other scene is loaded
        node.Add(new Canvas { Order = 1000 }); // in front of everything else
        var fade = node.Add<FbdSceneTransitionManager>();
        fade.Run(fade.FadeAndLoadScene(scene));
    }

    IEnumerator<Wait> FadeAndLoadScene(string scene)
    {
        while (darkness < 1)
        {
            yield return Wait.NextFrame;
            darkness += Time.RealDelta / FadeTime;
        }

        World.Load(scene); // opens the scene at the end of this frame
        // The RealDelta of the next frame includes the loading time, so the fade would jump. It begins one frame later.
        yield return Wait.NextFrame;

        while (darkness > 0)
        {
            yield return Wait.NextFrame;
            darkness -= Time.RealDelta / FadeTime;
        }
        Node.Destroy();
    }

    protected override void Draw(Painter painter)
    {
        var opacity = Math.Clamp(darkness, 0, 1);
        painter.Fill(painter.Window, Theme.Night.WithAlpha(opacity));
    }
}
