namespace Whale.TapGames.BrickBreaker;

/// <summary>The area below the paddle. A ball that gets there is lost.</summary>
public sealed class dzkGameOverDetector_script : Component
{
    /// <summary>Tag by which this component recognises the ball.</summary>
    public const string BallTag = "Pin";

    /// <summary>Seconds until a lost ball has left the screen.</summary>
    const float Fall = 0.2f;

    public Signal Lost { get; } = new();

    protected override void OnContactStart(Contact contact)
    {
        var isBall = contact.OtherNode.Tag == BallTag;
        if (!isBall) return;
        contact.OtherNode.DestroyAfter(Fall);
        ShakeScreen();
        Lost.Raise();
    }
}
