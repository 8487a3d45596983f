namespace Whale.Runners.SpeedTunnel;

/// <summary>Counts stars that are collected in quick succession.</summary>
public sealed class vx_StreakManager : Component
{
    /// <summary>A streak ends if the child collects no star for this many seconds.</summary>
    public float TimeToCombo = 0.5f;

    /// <summary>Seconds for which "COMBO" is shown on the screen.</summary>
    public float TimeToHide = 0.5f;

    public Label ComboText;

    /// <summary>Time at which the current streak ends, unless the child collects another star before.</summary>
    double time = double.NegativeInfinity;

    /// <summary>Number of stars in the current streak, not counting the first one.</summary>
    int Combo;

    protected override void OnStart() => Hide();

    /// <summary>Counts a collected star, and shows the streak from its third star on.</summary>
    public void CountStar()
    {
        var isStreak = Time.Now <= time;
        Combo = isStreak ? Combo + 1 : 0;
        time = Time.Now + TimeToCombo;
        if (Combo < 2) return;
        // The previous star may be about to hide the text.
        Cancel(Hide);
        After(TimeToHide, Hide);
        ComboText.Text = $"COMBO x{Combo}";
        ComboText.Node.Show();
        if (Combo > 2) ComboText.PunchScale(1.4f);
    }

    void Hide() => ComboText.Node.Hide();
}
