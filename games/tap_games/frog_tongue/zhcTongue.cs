namespace Whale.TapGames.FrogTongue;

/// <summary>The frog's tongue, which fetches the first insect or bomb in its path.</summary>
public sealed class zhcTongue : Component
{
    /// <summary>Units per second.</summary>
    float extendSpeed;

    float maxLength;
    float currentLength;
    Vector2 tongueRoot;
    Vector2 extendDirection;

    /// <summary>Whether the tongue is getting longer. Otherwise, it returns to the frog's mouth.</summary>
    bool isExtending = true;

    zhcFrog frog = null!;
    zhcInsect? caughtInsect;

    public void Initialize(zhcFrog frog, float speed, float length, Vector2 start, Vector2 direction)
    {
        this.frog = frog;
        extendSpeed = speed;
        maxLength = length;
        tongueRoot = start;
        extendDirection = direction;
        Stretch();
    }

    protected override void OnUpdate()
    {
        var lengthChange = extendSpeed * Time.Delta * (isExtending ? 1 : -1);
        currentLength = MathF.Max(0, currentLength + lengthChange);
        Stretch();
        if (caughtInsect) caughtInsect.Node.Position2D = tongueRoot + extendDirection * currentLength;

        var isFullyExtended = currentLength >= maxLength;
        if (isExtending && isFullyExtended) isExtending = false;
        else if (!isExtending && currentLength == 0) EndShot();
    }

    /// <summary>Stretches the tongue's picture and collider from the frog to the tip.</summary>
    void Stretch()
    {
        Node.LocalScale = Node.LocalScale with { Y = currentLength };
        Node.Position2D = tongueRoot + extendDirection * currentLength / 2;
    }

    void EndShot()
    {
        if (caughtInsect) frog.Caught.Raise(caughtInsect);
        else frog.MarkWrong();
        Node.Destroy();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isExtending) return;
        var insect = contact.OtherNode.Get<zhcInsect>();
        if (!insect) return;
        caughtInsect = insect;
        isExtending = false;
    }
}
