namespace Whale.Runners.HillBike;

/// <summary>Tracks whether the front wheel is in the air.</summary>
public sealed class phWheelStateTracker : Component
{
    /// <summary>Shows "forward" while the front wheel is in the air, and otherwise nothing.</summary>
    public Label gameStateText;

    /// <summary>Number of ground colliders that the wheel touches. Where two of them meet, the wheel touches both.</summary>
    int touchedColliders;

    public bool IsInAir => touchedColliders == 0;

    protected override void OnContactStart(Contact contact) => Count(contact, 1);
    protected override void OnContactEnd(Contact contact) => Count(contact, -1);

    /// <param name="change">1 if the wheel now touches the collider, or -1 if it no longer does.</param>
    void Count(Contact contact, int change)
    {
        // Only the contacts of the sensor count, which is slightly larger than the wheel.
        if (contact.IsSolid || contact.OtherNode.Tag != "Rideable") return;
        touchedColliders += change;
        gameStateText.Text = IsInAir ? "前进" : "";
    }
}
