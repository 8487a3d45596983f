namespace Whale.Vision.PursuitSquare;

/// <summary>Fades one panel out while another one fades in.</summary>
public sealed class YaPanelTransition : Component
{
    /// <summary>Duration of a fade in seconds.</summary>
    const float transitionDuration = 0.5f;

    Tween? fadeIn;
    Tween? fadeOut;

    public void Change(Node from, Node to)
    {
        FadeOutPanel(from);
        FadeInPanel(to);
    }

    void FadeInPanel(Node panel)
    {
        // A panel that is still fading out is visible, and fades in from its current opacity.
        if (!panel.IsActive) panel.GetOrAdd<FadeGroup>().Alpha = 0;
        panel.Show();
        fadeIn?.Stop();
        fadeIn = panel.FadeTo(1, transitionDuration).Ease(Ease.Linear);
    }

    void FadeOutPanel(Node panel)
    {
        // If the panel that is still fading out opens again, its old fade must not hide it.
        fadeOut?.Stop();
        fadeOut = panel.FadeTo(0, transitionDuration).Ease(Ease.Linear).Then(panel.Hide);
    }
}
