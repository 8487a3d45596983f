namespace Whale.Runners.TortoiseHare;

/// <summary>The hare runs behind the tortoise, and comes closer each time the tortoise hits an obstacle.</summary>
public sealed class TrRabbit : Component
{
    /// <summary>Horizontal position at the start of a race. By default, the hare needs two steps to reach the tortoise at 0.</summary>
    const float StartX = -4;

    /// <summary>
    /// Distance by which the hare comes closer with each collision. With the default, the second collision ends the race. The third one
    /// always does.
    /// </summary>
    public float catchupDistance = 2;

    /// <summary>Seconds in which the hare comes closer.</summary>
    public float moveDuration = 0.5f;

    public TrGameManager game;
    public Picture picture;

    bool isCatchingUp;
    Node? speechBubble;

    public void ResetRabbit()
    {
        Node.StopTweens();
        isCatchingUp = false;
        if (speechBubble) speechBubble.Destroy();
        Node.Position2D = new(StartX, TrScreenAdapter.AdaptedLanePositions[1]);

        // The hare hops all the time.
        picture.StopTweens();
        picture.Node.LocalPosition2D = default;
        picture.MoveBy(new(0, 0.35f), 0.16f).PingPong().Repeat();
    }

    public void StartCatchup()
    {
        if (isCatchingUp) return;
        isCatchingUp = true;
        Node.MoveBy(new(catchupDistance, 0), moveDuration).Then(EndCatchup);
        Speak("我要追上你了！");
    }

    void EndCatchup()
    {
        isCatchingUp = false;
        var hasCaughtTortoise = Node.Position.X >= game.currentTurtle.Node.Position.X - 0.01f;
        if (hasCaughtTortoise) game.GameOver();
    }

    /// <summary>Makes the hare jump onto the tortoise at the end of a race.</summary>
    public void LeapOnto(Node tortoise)
    {
        Node.StopTweens();
        Node.MoveToLocal(tortoise.Position2D + new Vector2(-0.2f, 0.85f), 0.4f).Ease(Ease.OutBack);
        Speak("追上啦！");
    }

    /// <summary>Shows the text in a speech bubble above the hare.</summary>
    void Speak(string text)
    {
        if (speechBubble) speechBubble.Destroy();
        speechBubble = Node.AddChild("Speech").At(0, 1.3f);
        speechBubble.UniformScale = 0.01f; // a badge is measured in screen points, which are much smaller than world units
        speechBubble.AddElement(Badge(text, Theme.White));
        speechBubble.DestroyAfter(2);
    }
}
