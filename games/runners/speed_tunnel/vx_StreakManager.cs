namespace Whale.Runners.SpeedTunnel;

/// <summary>Counts stars that are collected in quick succession.</summary>
public sealed class vx_StreakManager : Component
{
    /// <summary>A streak ends if the child collects no star for this many seconds.</summary>
    const float TimeToCombo = 0.5f;

    /// <summary>Seconds for which "COMBO" is shown on the screen.</summary>
    const float TimeToHide = 0.5f;

    public Label ComboText;

    double time = double.NegativeInfinity;
    int Combo;

    protected override void OnStart() => Hide();

    public void Count()
    {
        Combo = Time.Now <= time ? Combo + 1 : 0;
        time = Time.Now + TimeToCombo;
        if (Combo < 2) return;
        Cancel(Hide);
        After(TimeToHide, Hide);
        ComboText.Text = $"COMBO x{Combo}";
        ComboText.Node.Show();
        if (Combo > 2) ComboText.PunchScale(1.4f);
    }

    void Hide() => ComboText.Node.Hide();
}
