/*
 * Adds echo sample by sample: Hear removes the slow part, feeds four parallel delays, scatters
 * their average and smooths the mix twice. Filters and buffers keep their state between calls, so
 * samples must arrive in order, and a sound that should start from silence needs a new Room.
 */
namespace Whale.Kit;

/// <summary>The room that everything is played in: a little echo, nothing too low to hear, nothing sharp.</summary>
sealed class Room(float echo)
{
    readonly Delay[] walls = [new(1116, 0.72f), new(1277, 0.72f), new(1422, 0.72f), new(1557, 0.72f)];
    readonly float[] scattered = new float[341];
    int place;
    float low, soft, softer;

    public float Hear(float sample)
    {
        low += 0.005f * (sample - low);
        sample -= low;
        var echoes = 0f;
        foreach (var wall in walls) echoes += wall.Hear(sample);
        echoes = Scatter(echoes / walls.Length);
        soft += 0.55f * (sample + echo * echoes - soft);
        softer += 0.55f * (soft - softer);
        return softer;
    }

    /// <summary>Spreads the echoes, so that none is heard alone.</summary>
    float Scatter(float sample)
    {
        var before = scattered[place];
        // The same 0.5 here and in the result makes this an all-pass filter, which favours no
        // frequency.
        var now = scattered[place] = sample + 0.5f * before;
        if (++place == scattered.Length) place = 0;
        return before - 0.5f * now;
    }

    sealed class Delay(int length, float strength)
    {
        readonly float[] samples = new float[length];
        int place;
        float dull;

        public float Hear(float sample)
        {
            var back = samples[place];
            dull += 0.6f * (back - dull);
            // Overwrites the slot just read, so a sample returns after exactly length calls.
            samples[place] = sample + strength * dull;
            if (++place == samples.Length) place = 0;
            return back;
        }
    }
}
