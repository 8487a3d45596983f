using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>Counts stars that are collected in quick succession.</summary>
public sealed class vx_StreakManager : Component
{
    public Label? ComboText;

    /// <summary>Seconds that may lie between two stars.</summary>
    public float TimeToCombo = 0.5f;

    public float TimeToHide = 0.5f;

    double time = double.NegativeInfinity;
    int Combo;

    protected override void OnStart()
    {
        Hide();
        vx_Event.Global.AddListener<OnPoint>(_ => Count());
    }

    void Count()
    {
        Combo = Time.Now <= time ? Combo + 1 : 0;
        time = Time.Now + TimeToCombo;
        if (Combo < 2 || !ComboText) return;
        Cancel(Hide);
        After(TimeToHide, Hide);
        ComboText.Text = $"COMBO x{Combo}";
        ComboText.Node.Show();
        if (Combo > 2) ComboText.Pop(1.4f);
    }

    void Hide()
    {
        if (ComboText) ComboText.Node.Hide();
    }
}
