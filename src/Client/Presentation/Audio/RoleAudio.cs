using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>The skill slots that have sounds.</summary>
public enum RoleAudioType { Skill_01, Skill_02, Skill_03 }

/// <summary>Plays the sounds of a role's skills. Each sound belongs to a skill slot.</summary>
public class RoleAudio(RoleView view) : WorldObjectAudio
{
    public Role? role = view.owner;
    public RoleView? view = view;
    public RoleModel? model = view.model;

    /// <summary>
    /// Whether the role's sounds can be played. False if the role is off the screen. Also false while the client is catching up with the
    /// battle, because the sounds of several minutes would otherwise be played at once.
    /// </summary>
    public bool IsAudible
    {
        get
        {
            if (GameMain.s_gameLogic.JumpsAhead || view is not { state.Active: true, GoHolder: { ActiveInTree: true } holder }) return false;
            // No camera is active after a battle. Use the battle's camera then, so that the last sounds can still be played.
            if ((Camera.Main ?? GameMain.s_cameraMain) is not { } camera) return false;
            Vector3 seen = camera.WorldToScreen(holder.Transform.Position);
            Vector2 screen = Device.ScreenSize;
            return seen.Z > 0 && seen.X >= 0 && seen.Y >= 0 && seen.X <= screen.X && seen.Y <= screen.Y;
        }
    }

    public override void Init()
    {
        List<int>? skills = model?.meta.skill;
        for (int i = 0; i < skills?.Count; i++)
        {
            if (GameMain.s_gameConfig.skillMetas.Get(skills[i])?.audio is not { audio_name: { } name } sound) continue;
            AudioItem item = new();
            item.LoadRes(name);
            item.Init(false, sound.loop);
            mapAudio[i] = item;
        }
    }

    /// <summary>Called when a skill starts. Plays its sound, if it has one and the role is audible.</summary>
    public void BeginSkill(int slot)
    {
        if (slot <= (int)RoleAudioType.Skill_03 && mapAudio.ContainsKey(slot) && IsAudible) Play(slot);
    }

    /// <summary>Called when a skill ends. Stops its sound if it loops. Other sounds play to the end.</summary>
    public void EndSkill(int slot)
    {
        if (mapAudio.GetValueOrDefault(slot)?.audio is { Loop: true }) Stop(slot);
    }

    public override void Play(int type) => mapAudio.GetValueOrDefault(type)?.Play();
    public override void Pause(int type) => mapAudio.GetValueOrDefault(type)?.Pause();
    public override void Stop(int type) => mapAudio.GetValueOrDefault(type)?.Stop();

    public override void Destroy()
    {
        base.Destroy();
        role = null;
        view = null;
        model = null;
    }
}
