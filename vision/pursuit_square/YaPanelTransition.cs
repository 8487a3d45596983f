namespace Whale.Vision.PursuitSquare;

/// <summary>Fades one panel out while another one fades in.</summary>
public sealed class YaPanelTransition : Component
{
    /// <summary>Duration of a fade in seconds.</summary>
    public float transitionDuration = 0.5f;

    Tween? fadeIn;
    Tween? fadeOut;

    /// <summary>The panel that was faded out last.</summary>
    Node? previousPanel;

    /// <summary>Fades from one panel to another. If the last change is still in progress, the new one replaces it.</summary>
    public void Change(Node from, Node to)
    {
        fadeIn?.Stop();
        fadeOut?.Stop();
        // A panel whose fade has just been stopped halfway would stay visible.
        if (previousPanel && previousPanel != to) previousPanel.Hide();
        previousPanel = from;

        FadeOutPanel(from);
        FadeInPanel(to);
    }

    void FadeOutPanel(Node panel) => fadeOut = panel.FadeTo(0, transitionDuration).Ease(Ease.Linear).Then(panel.Hide);

    void FadeInPanel(Node panel)
    {
        // A closed panel starts invisible. A panel that was still fading out becomes opaque again from its current opacity.
        if (!panel.IsActive) panel.GetOrAdd<FadeGroup>().Alpha = 0;
        panel.Show();
        fadeIn = panel.FadeTo(1, transitionDuration).Ease(Ease.Linear);
    }
}
