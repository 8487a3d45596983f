namespace Whale.Runners.HillBike;

/// <summary>Tracks whether the front wheel is in the air.</summary>
public sealed class phWheelStateTracker : Component
{
    public Label gameStateText;

    /// <summary>Number of ground colliders that the wheel touches. Where two of them meet, the wheel touches both.</summary>
    int touched;

    public bool IsInAir => touched == 0;

    protected override void OnContactStart(Contact contact) => Count(contact, 1);
    protected override void OnContactEnd(Contact contact) => Count(contact, -1);

    void Count(Contact contact, int change)
    {
        if (contact.IsSolid || contact.OtherNode.Tag != "Rideable") return;
        touched += change;
        gameStateText.Text = IsInAir ? "前进" : "";
    }
}
