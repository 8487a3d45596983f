namespace Whale.Vision.PursuitSquare;

/// <summary>Lets one panel fade away while another one appears.</summary>
public sealed class YaPanelTransition : Component
{
    /// <summary>Seconds.</summary>
    const float transitionDuration = 0.5f;

    Tween? fadeIn, fadeOut;

    /// <summary>Fades from one panel to another.</summary>
    public void Change(Node from, Node to)
    {
        FadeOutPanel(from);
        FadeInPanel(to);
    }

    void FadeInPanel(Node panel)
    {
        if (!panel.IsActive) panel.GetOrAdd<Group>().Alpha = 0;
        panel.Show();
        fadeIn?.Stop();
        fadeIn = panel.FadeTo(1, transitionDuration).Ease(Ease.Linear);
    }

    void FadeOutPanel(Node panel)
    {
        fadeOut?.Stop();
        fadeOut = panel.FadeTo(0, transitionDuration).Ease(Ease.Linear).Then(panel.Hide);
    }
}
