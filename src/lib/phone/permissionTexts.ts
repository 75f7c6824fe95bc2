import type { PermissionRequest } from './permission'

/** Asks for the camera, with a reason. */
export const cameraPermission = (desc: string): PermissionRequest => ({
  permission: 'CAMERA',
  title: '相机权限',
  desc,
  question: '是否允许“Orlimo”访问您设备上的相机功能?',
})

/** Asks for the phone's pictures, with a reason. */
export const albumPermission = (
  desc: string,
  permission = 'READ_EXTERNAL_STORAGE',
  title = '相册权限',
): PermissionRequest => ({
  permission,
  title,
  desc,
  question: '是否允许“Orlimo”访问您设备上的相册功能?',
})

/** What several pages ask the phone for, in the same words. */
export const permissions = {
  upload: cameraPermission('拍摄相片，用于相片的上传！'),
  film: cameraPermission('拍摄视频，用于视频的上传！'),
  photograph: cameraPermission('选择相机，用于拍照上传！'),
  scan: cameraPermission('扫描二维码！'),
  chooseFromAlbum: albumPermission('选择相片，用于相片的上传！'),
  chooseVideo: albumPermission('选择视频，用于视频的上传！'),
  saveToAlbum: albumPermission('用于保存相片到相册中！', 'WRITE_EXTERNAL_STORAGE'),
  saveInvitation: albumPermission('用于保存相片到相册里！', 'WRITE_EXTERNAL_STORAGE'),
  saveContact: {
    permission: 'WRITE_CONTACTS',
    title: '通讯录权限',
    desc: '通讯录保存，用于保存好友的电话信息！',
    question: '是否允许“Orlimo”访问您设备上的通讯录功能?',
  },
  call: {
    permission: 'CALL_PHONE',
    title: '拨电话权限',
    desc: '拨打电话权限，用于给好友电话通讯！',
    question: '是否允许“Orlimo”访问您设备上的拨打电话功能?',
  },
  callFriend: {
    permission: 'CALL_PHONE',
    title: '拨打电话权限',
    desc: '给好友拨打电话，用于拨打电话通讯！',
    question: '是否允许“Orlimo”访问您设备上的拨打电话功能?',
  },
  microphone: {
    permission: 'RECORD_AUDIO',
    title: '麦克风权限',
    desc: '用于麦克风录音，用于发送语音消息！',
    question: '是否允许“Orlimo”访问您设备上的麦克风?',
  },
  position: {
    permission: 'ACCESS_FINE_LOCATION',
    title: '位置权限',
    desc: '用于选择当前位置！',
    question: '是否允许“Orlimo”访问您设备上的位置?',
  },
}
