/*
 * Plays a fuse sound with the clip and, at the clip's event, bursts and opens all the chosen
 * blocks at once, while delayed calls switch the fire on and off.
 */
namespace Snoutkin.Client;

/// <summary>Lies in a hollow, burns down, and breaks all the ice around it.</summary>
public sealed class CoinMinerPropBtnBomb : CoinMinerPropBtn
{
    [Child("Anim/Fire")] private Node _bombEffectGo = null!;
    [Child("Hit")] private Template _hitEffect = null!;

    public override string propName => PropertyNames.MineBomb;
    protected override string SceneSubsidyName => SceneSubsidyNames.CoinMinerBomb;
    protected override string CountEvent => EventNames.MineBombNumChange;

    protected override void PlayAudio()
    {
        AudioPlayer.PlayAt(AudioNames.CoinMinerBombCountdown, AnimNode);
        // Off at the start of each use, so that the fire appears only after the first second.
        _bombEffectGo.SetActive(false);
        Utils.DelayCall(() => _bombEffectGo.SetActive(true), 1);
    }

    protected override void OnAnimEvent()
    {
        AudioPlayer.PlayAt(AudioNames.CoinMinerBomb, AnimNode);
        foreach (var block in _openBlockList)
        {
            ShowHit(_hitEffect, block);
            Open(block);
        }
        // The fire outlasts the burst by a second, unless the clip ends first and hides the node
        // above it.
        Utils.DelayCall(() => _bombEffectGo.SetActive(false), 1);
    }
}
